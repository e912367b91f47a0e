/*
 * Sends clicks and spoken answers down one path before the dialog is answered. OnCreate takes over
 * the spawner's Clicked, and SetupButtons starts a phrase detector once the buttons exist. Press
 * accepts the first answer; PressCR marks it, pauses and hands its number to ButtonSelected.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Phrases;
using Mirevo.Voice.Sounds;

namespace Mirevo.Popups;

/// <summary>
/// Lets the learner say one of the buttons as in a conversation, and gives them time to see and hear how that went.
/// </summary>
public sealed class GPConversationButtonHandler : Component
{
    private const float PauseAfterAnswer = 1;
    private const float PauseAfterPraise = 2;
    private const float StatusSeconds = 5;

    private VoicePhraseDetector? _detector;
    private bool _hasButtonBeenPressed;

    /// <summary>Says that nothing was understood.</summary>
    public required Text StatusText { get; init; }

    private GPButtonSpawner Buttons => Object.Get<GPButtonSpawner>();

    protected override void OnCreate()
    {
        // Looked up by number, since ids without a label leave gaps: if the second of three has
        // none, the third has number 2 but index 1.
        Buttons.Clicked = number => Press(Buttons.SpawnedButtons.First(button => button.Number == number));
        Buttons.OnSpawnComplete.Add(SetupButtons);
    }

    private void SetupButtons()
    {
        // Alternatives behind a bar are not shown.
        foreach (var (_, _, button) in Buttons.SpawnedButtons)
            button.Label.Value = button.Label.Value.Split('|')[0];
        // Phrases keep the order of the buttons, as PressByVoice uses the phrase's number as an
        // index. Labels are cut first, so "Yes|Yeah" listens for "Yes".
        _detector = Object.Add(new VoicePhraseDetector
        {
            Phrases = [.. Buttons.SpawnedButtons.Select(static button => button.Button.Label.Value)],
        });
        _detector.OnTrigger.Add(PressByVoice);
        _detector.OnNoMatch.Add(() => StartRoutine(NoRecognisedFeedbackCR()));
    }

    private void PressByVoice(int phrase)
    {
        var said = Buttons.SpawnedButtons[phrase];
        if (!said.Button.IsInteractable)
            return;
        AudioController.Instance?.PlayUI(UISounds.Click);
        MVLogger.Log($"Button pressed via voice was {said.ID}", LogClassification.Step);
        Press(said);
    }

    private void Press(SpawnedButton button)
    {
        if (_hasButtonBeenPressed)
            return;
        // ButtonSelected has its own guard, but is reached after the pauses; until then this one
        // stops a second click or phrase.
        _hasButtonBeenPressed = true;
        _detector!.Enabled = false;
        StartRoutine(PressCR(button));
    }

    private IEnumerator PressCR(SpawnedButton answer)
    {
        answer.Mark();
        yield return Wait.RealSeconds(PauseAfterAnswer);
        // "incorrect" contains "correct", hence both tests. Praise makes the wait 1 + 2 = 3
        // seconds instead of 1.
        if (answer.ID.Contains("correct") && !answer.ID.Contains("incorrect"))
        {
            Sparks.FlyFrom(answer.Button.Box);
            AudioController.Instance?.PlayUI(UISounds.Positive);
            yield return Wait.RealSeconds(PauseAfterPraise);
        }
        Buttons.ButtonSelected(answer.Number);
    }

    private IEnumerator NoRecognisedFeedbackCR()
    {
        AudioController.Instance?.PlayUI(UISounds.Negative);
        StatusText.Value = Localisation.GetText("NOT_RECOGNISED");
        StatusText.Object.ActiveSelf = true;
        yield return Wait.RealSeconds(StatusSeconds);
        StatusText.Object.ActiveSelf = false;
    }
}
