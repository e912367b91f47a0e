/*
 * Asks a question between lines of the scene and turns the answer into a button press on the
 * ObservationSequence of the same object. The coroutine hides the usual controls, waits for the
 * answer, brings the controls back and only then raises the flag. While the popup is up,
 * TimeBasedAlternativeControlsOnly is set on the sequence.
 */
using System.Collections;
using Mirevo.Dialogs.Captions;
using Mirevo.UI;

namespace Mirevo.Activities.Observing;

/// <summary>
/// For learners who need time: the scene waits after each line, and they say whether it was one of the things to notice.
/// </summary>
public sealed class TimeBasedAlternativeController : Component
{
    private const string Prefix = "dialog/timeBasedAlternative";

    public required DialogUI TimeBasedAlternativeUI { get; init; }

    private ObservationSequence Sequence => Object.Get<ObservationSequence>();

    /// <param name="controls">Make room for the question.</param>
    public IEnumerator ShowTimeBasedAlternativePopupCR(
        ObservationData data, ObservationRound round, PopupUI controls, CaptionsTarget? captions, bool userAlive, int lives)
    {
        // RoundLives of 0 means that lives do not count, so the question is asked whatever lives
        // says; otherwise nobody without lives is asked.
        if (round.RoundLives != 0 && lives <= 0)
            yield break;
        // Noted before hiding, so that controls which were not on screen are not brought up
        // afterwards.
        bool hadControls = controls.Visible;
        controls.Hide();
        captions?.HideCaptions();
        var (first, second) = GetButtonsLabels(data.ID, round);
        TimeBasedAlternativeUI.Populate(
            Localisation.GetRawText($"{Prefix}/title"), GetDescription(round, lives), first, second, Localisation.GetRawText($"{Prefix}/skipButton"));
        Sequence.TimeBasedAlternativeControlsOnly = true;
        yield return TimeBasedAlternativeUI.ShowCR();
        yield return TimeBasedAlternativeUI.WaitForUserSelectionCR();
        int choice = TimeBasedAlternativeUI.SelectedOption;
        yield return TimeBasedAlternativeUI.HideCR();
        Sequence.TimeBasedAlternativeControlsOnly = false;
        if (hadControls)
            yield return controls.ShowCR();
        // This is the value passed in when the coroutine was called; it is not read anew after the
        // wait.
        if (userAlive)
            RaiseFlag(round, choice);
    }

    /// <summary>An empty one hides its button.</summary>
    private static (string First, string? Second) GetButtonsLabels(string exercise, ObservationRound round) => round switch
    {
        { Categorised: true } => (
            Localisation.GetText($"{exercise}/observationUI/leftCategory"), Localisation.GetText($"{exercise}/observationUI/rightCategory")),
        { ShowNeutralButton: true } => (Localisation.GetText($"{exercise}/observationUI/singleCategory"), null),
        _ => (Localisation.GetRawText($"{exercise}/timeBasedAlternative/noCategoryButton"), null),
    };

    /// <summary>
    /// Gives the lives left, such as 2, after the description; empty where lives do not count or
    /// the round has neither categories nor a neutral button.
    /// </summary>
    private static string GetDescription(ObservationRound round, int lives) =>
        round is { Categorised: false, ShowNeutralButton: false } or { RoundLives: 0 }
            ? ""
            : $"{Localisation.GetRawText($"{Prefix}/description")} {lives}";

    private void RaiseFlag(ObservationRound round, int choice)
    {
        // 0 and 1 are the first and second answer, in the order of GetButtonsLabels. In a
        // categorised round 0 presses positive and 1 negative; with only the neutral button 0
        // presses neutral; with neither, 0 presses negative.
        if (choice is not (0 or 1))
            return; // It was nothing to notice.
        if (round.Categorised && choice == 0)
            Sequence.Press_PositiveButton(fromTimeBasedAlternativePopup: true);
        else if (round is { Categorised: false, ShowNeutralButton: true })
            Sequence.Press_NeutralButton(fromTimeBasedAlternativePopup: true);
        else
            Sequence.Press_NegativeButton(fromTimeBasedAlternativePopup: true);
    }
}
