/*
 * Listens for spoken answers once the spawner has made its buttons, and runs the popup's time
 * limit. A phrase that matches leads through PressButtonCR to ButtonSelected; one that does not
 * gets a sound, and listening goes on. StopListening ends it after a match, when the component is
 * disabled or when the learner may no longer be heard.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Voice;
using Mirevo.Voice.Recording;
using Mirevo.Voice.Sounds;

namespace Mirevo.Popups;

/// <summary>
/// Presses the button whose "phrase" term has a word that was said. If the popup has a time limit, it closes when no answer
/// came.
/// </summary>
public sealed class GPVoiceButtonHandler : Component
{
    private const float PauseBeforeFeedback = 0.5f;

    private ISpeechRecognition? _speech;

    private GPButtonSpawner Buttons => Object.Get<GPButtonSpawner>();

    private GenericPopupSequence Popup => Object.Get<GenericPopupSequence>();

    protected override void OnCreate()
    {
        Object.Add(new PauseHold { Kind = PauseHold.Kinds.Turn });
        Buttons.OnSpawnComplete.Add(() => StartRoutine(ListenForPhraseCR()));
    }

    protected override void Update()
    {
        // Checked at every update, which costs little, as StopListening clears _speech and then
        // does nothing. Listening does not resume by itself afterwards.
        if (!MVMicrophone.MayHearLearner)
            StopListening();
    }

    protected override void OnDisable() => StopListening();

    private IEnumerator ListenForPhraseCR()
    {
        _speech = MVMicrophone.HearsLearner ? World.Services.Find<ISpeechRecognition>() : null;
        if (_speech is not null)
        {
            _speech.PhraseProcessedEvent += OnPhraseProcessed;
            _speech.PhrasesList = [.. Buttons.SpawnedButtons.SelectMany(PhrasesOf)];
            yield return _speech.StartListeningAsync();
        }
        // The time limit applies even without speech recognition, and its countdown begins after
        // the start of listening has been awaited.
        if (Popup.TimeoutDuration is not { } seconds)
            yield break;
        yield return YieldUtil.WaitForSecondsPausable(seconds);
        Popup.CloseAndLeave("exit");
    }

    private void OnPhraseProcessed(string said)
    {
        // Whole words are compared, without regard to case: "oh yeah" gives "oh" and "yeah", which
        // matches a term "yes yeah" but not "yea". If several buttons match, the first spawned
        // wins.
        string[] heard = TextUtils.StripPunctuation(said).Split(' ');
        foreach (var button in Buttons.SpawnedButtons)
        {
            if (PhrasesOf(button).Any(phrase => heard.Contains(phrase, StringComparer.OrdinalIgnoreCase)))
            {
                StartRoutine(PressButtonCR(button));
                return;
            }
        }
        StartRoutine(NoRecognisedFeedbackCR());
    }

    private IEnumerable<string> PhrasesOf(SpawnedButton button) =>
        Popup.GetLabel($"{button.ID}/phrase").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .Select(static phrase => TextUtils.StripPunctuation(phrase))
            .Where(static phrase => phrase.Length > 0);

    private IEnumerator PressButtonCR(SpawnedButton button)
    {
        // Comes before the wait for the next frame, so that another phrase cannot start a second
        // press.
        StopListening();
        button.Mark();
        AudioController.Instance?.PlayUI(UISounds.Click);
        yield return null;
        Buttons.ButtonSelected(button.Number);
    }

    private static IEnumerator NoRecognisedFeedbackCR()
    {
        yield return Wait.RealSeconds(PauseBeforeFeedback);
        AudioController.Instance?.PlayUI(UISounds.Negative);
    }

    private void StopListening()
    {
        // The recogniser comes from the world's services and can outlive this popup, so the
        // handler and the phrases are taken back.
        _speech?.PhraseProcessedEvent -= OnPhraseProcessed;
        _speech?.StopListening();
        _speech?.PhrasesList = [];
        _speech = null;
    }
}
