using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Dialogs;
using Mirevo.Engine.Input;
using Mirevo.Menus.Hub;
using Mirevo.Sessions.Scripts;
using Mirevo.Voice.Recording;
using Mirevo.Voice.Recognition;

namespace Mirevo.Monkey;

/// <summary>
/// What people do in the middle of a unit, whoever speaks or waits for them: they pause, open a panel, talk to somebody else in the
/// room, and go back, away or to another part.
/// </summary>
internal sealed class Haste(FastApp app, Learner learner, Diary diary, Random random)
{
    private static readonly string[] _ways =
        ["menu/pause", "menu/pause", "journal/title", "menu/checkpoints", "menu/accessibility", "menu/leave"];

    private static bool IsPaused => Eyes.IsInUnit && (PauseControl.IsHard || ApplicationUI.Instance?.CheckIfAnyPanelIsOpen() == true);

    private static SpeechPart? Line => AnimationManager.Instance?.CurrentPart;

    private static bool IsHeard => SpeechRecognitionManager.Instance is { HasListener: true } && !Keys.SpeechControl.Value;

    /// <summary>What stands still in a pause, and below a panel of the menu.</summary>
    private static (float Line, float Voice, int Heard) Times => (
        AnimationManager.Instance?.CurrentPlayTime ?? 0,
        AnimationManager.Instance?.SpeakingAvatar?.VoiceSource?.Time ?? 0,
        IsHeard ? MVMicrophone.Instance!.GetCapturePosition() : 0);

    public void DoOne()
    {
        string way = random.Pick(_ways);
        diary.Write($"  {app.Played:0.0} in haste to {way} [{Eyes.Step}]");
        if (!learner.Presses(way) && learner.Presses("menu/title"))
            learner.Presses(way);
        if (IsPaused)
            Murmur();
        for (int i = random.Next(4); i > 0; i--)
        {
            if (random.Next(3) == 0)
                app.Hands.Press(Key.Escape);
            else
                learner.DoNext();
            app.Run(random.NextDouble() * 2);
        }
    }

    /// <summary>Nobody in the unit hears it, nor goes on. Only the next line may get ready.</summary>
    private void Murmur()
    {
        app.Microphone.IsAside = diary.ExpectsNoChoice = true;
        var lines = new HashSet<SpeechPart?> { Line };
        for (int i = random.Next(16); i > 0 && IsPaused; i--)
        {
            var (place, times) = ((Eyes.Step, Line, IsHeard), Times);
            app.Run(0.5);
            if (IsPaused && place == (Eyes.Step, Line, IsHeard) && times != Times)
                diary.Report("goes on in a pause", $"{Eyes.Step}, {Line?.Id}: {times} to {Times}");
            lines.Add(Line);
        }
        if (lines.Count > 2)
            diary.Report("lost in a pause", string.Join(", ", lines.Select(static line => line?.Id)));
        app.Microphone.IsAside = diary.ExpectsNoChoice = false;
    }
}
