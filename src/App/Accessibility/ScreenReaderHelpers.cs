using Mirevo.Sessions;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.Accessibility;

/// <summary>Finds what was recorded of the texts on the screen.</summary>
public static class ScreenReaderHelpers
{
    /// <summary>
    /// The same words, first those of the unit and then the application's; upper case and punctuation may differ. Nothing less
    /// will do: "2 of 5" is not "3 of 5".
    /// </summary>
    public static (ScreenReaderBank Bank, string ID)? FindAudioClipIDByText(string text)
    {
        var banks = new[]
        {
            StepSequencer.Instance is { InsideContent: true } ? ScenarioManager.Instance?.CurrentScenario?.ScreenReaderBank : null,
            ScreenReaderManager.Instance?.AppBank,
        };
        return Find(one => one == text) ?? Find(one => TextUtils.AreStringsSimilar(one, text, 1));

        (ScreenReaderBank, string)? Find(Predicate<string> isIt)
        {
            foreach (var bank in banks.OfType<ScreenReaderBank>())
            {
                var texts = bank.Banks.Find(static one => one.Locale == Localisation.Language)?.AudioDatas;
                if (texts?.Find(one => isIt(one.Text)) is { } found)
                    return (bank, found.ID);
            }
            return null;
        }
    }
}
