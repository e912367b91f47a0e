/*
 * Runs the whole exercise from the countdown to the last panel of results. TimelineCR loads the
 * script, sets the scene and sends each round through RoundCR, which prepares the flags, plays the
 * scene and hands over to the review; it starts over when the learner chooses to retry. The parts
 * of the class share _round, _script, Lives and _choice. _round has to be set before flags are
 * shown or raised, since the rules for both are read from it.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine.Timing;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Directions;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Recording;

namespace Mirevo.Activities.Observing;

/// <summary>
/// Plays the scene once for each round while the learner flags what they notice, shows what escaped them, and lets them look
/// at each moment again.
/// </summary>
public sealed partial class ObservationSequence : Sequence, ICommand
{
    /// <summary>What the panel of results answers; from <see cref="FirstReplay"/> on, it is a behaviour to see again.</summary>
    internal const int Retry = 0;
    internal const int GoOn = 1;
    internal const int FirstReplay = 10;

    /// <summary>Seconds in which the learner finds the buttons.</summary>
    private const float PauseBeforeScene = 1.5f;

    /// <summary>
    /// Held from the start of the timeline until OnDestroy, and null with a headset, where the
    /// learner has to look around.
    /// </summary>
    private IDisposable? _stillness;
    /// <summary>
    /// Set at the start of TimelineCR, in the learner's language; nothing that reads it may run
    /// earlier.
    /// </summary>
    private Script _script = null!;
    private ObservationRound _round = null!;
    /// <summary>
    /// 1 in the first pass through the rounds; it is reported with the results.
    /// </summary>
    private int _attempt;
    /// <summary>
    /// The last answer of the panel of results. It starts at 0, which equals Retry.
    /// </summary>
    private int _choice;

    public ObservationData ObservationData { get; set; } = new();

    public required CountdownUI CountdownUI { get; init; }

    public required FlagsPopup FlagsUI { get; init; }

    public required AnnotationUI NotificationUI { get; init; }

    /// <summary>Asks whether the learner wants to see the results.</summary>
    public required DialogUI BriefDialog { get; init; }

    /// <summary>Tells learners with a headset how flags are raised.</summary>
    public required DialogUI InstructionsVRUI { get; init; }

    public required ResultsDialog ReviewUI { get; init; }

    public required ReplaySign ReplayUI { get; init; }

    /// <summary>Explains a behaviour.</summary>
    public required DialogUI ExplanationUI { get; init; }

    public required TimeBasedAlternativeController TimeBasedAlternative { get; init; }

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    /// <summary>
    /// Assumes that the manager exists; OnDestroy checks this first.
    /// </summary>
    private static AnimationManager Speech => AnimationManager.Instance!;

    private static IEnumerable<Avatar> People => AvatarManager.Instance?.GetLoadedAvatars(includeUser: false) ?? [];

    /// <summary>
    /// Looked up at each use, and null if there is no such target or it is of another type.
    /// </summary>
    private static CaptionsTarget? Captions => ScriptTarget.Find(CaptionsTarget.DEFAULT_CAPTIONS_ID) as CaptionsTarget;

    /// <summary>A scene that plays ends at once, and its results follow.</summary>
    protected override bool HandleUserSkip() => _skip = _observing;

    protected override void OnStart()
    {
        Object.Add(new PauseHold { Kind = PauseHold.Kinds.Turn });
        CommandsCentre.RegisterCommandReceiver(this);
        base.OnStart();
    }

    protected override void OnDestroy()
    {
        // PostTimelineCR does this too, but a step can be destroyed before its timeline has ended.
        CommandsCentre.UnregisterCommandReceiver(this);
        _stillness?.Dispose();
        // Speech is cut off just when this sequence started it, in a round or a replay.
        if (AnimationManager.IsInstantiated && (_observing || _replaying))
            Speech.Interrupt();
        (ScriptTarget.Find(CaptionsTarget.DEFAULT_CAPTIONS_ID, warnIfMissing: false) as CaptionsTarget)?.ResetPositionToOriginal();
    }

    protected override IEnumerator TimelineCR()
    {
        _script = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, ObservationData.Script)!;
        if (!AppSettings.Features.VR)
            _stillness = LookLock.Of(World).Hold();
        else if (ObservationData.ShowInstructions)
            yield return InstructionsVRUI.RunCR(Localisation.GetText("INSTRUCTIONS"), Localisation.GetText("INSTRUCTIONS_OBSERVATION_VR"), "", null);
        // A retry repeats the countdown and all rounds. Without the check on the count, empty data
        // would loop forever, because _choice still equals Retry.
        do
        {
            _attempt++;
            yield return SetSceneCR();
            foreach (var round in ObservationData.Rounds)
                yield return RoundCR(round);
        }
        while (_choice == Retry && ObservationData.Rounds.Count > 0);
    }

    protected override IEnumerator PostTimelineCR()
    {
        // No iterator: these two calls run as soon as the method is called, so commands stop
        // raising flags before the base routine takes its first step.
        CameraDirector.Instance?.ResetCameraInPlace();
        CommandsCentre.UnregisterCommandReceiver(this);
        return base.PostTimelineCR();
    }

    private static string GetText(string id, string term) => Localisation.GetText($"{id}/{term}");

    /// <summary>
    /// Puts the ID of the data in front: "results/header" is looked up as "ID/results/header".
    /// </summary>
    private string GetText(string term) => GetText(ObservationData.ID, term);

    private IEnumerator SetSceneCR()
    {
        // The avatars have to be set up first, because ResetCharacters goes through those that are
        // loaded.
        AvatarManager.Instance?.SetupAvatarsFromScript(_script);
        CameraDirector.Instance?.PlayCameraInstruction(_script.StartCameraInstruction);
        _script.StartTriggers.ForEach(TriggerManager.InitTrigger);
        ResetCharacters();
        bool isOver = false;
        CountdownUI.StartCountdown(null, () => isOver = true);
        yield return Wait.Until(() => isOver);
    }

    private void ResetCharacters()
    {
        foreach (var person in People)
        {
            // Directions are matched by the name of the avatar's object; somebody without one
            // keeps their present pose.
            if (_script.StartAvatarDirection.Find(direction => direction.Subject == person.Object.Name) is not { } direction)
                continue;
            AvatarDirection.Play(person, direction, audioLength: 0, skipAnimations: false);
            // A start direction that names no animation leaves the person waiting, so that nothing
            // from an earlier moment goes on.
            if (direction.Animation.Length == 0)
                person.Animate(AvatarAnimation.Wait);
        }
    }

    private IEnumerator RoundCR(ObservationRound round)
    {
        // Comes first, since ShowLives and HasFlags go by the rules of the current round.
        _round = round;
        // Forgets what was noticed in an earlier attempt, so each behaviour can be flagged anew.
        round.Observations.ForEach(static one => one.Detected = false);
        // If 2 of 5 flags are left and the next round says 0, it begins with 2.
        if (round.RoundLives != 0)
            Lives = round.RoundLives;
        FlagsUI.Fill(ObservationData.ID, round, this);
        ShowLives();
        bool hasButtons = round.Categorised || round.ShowNeutralButton;
        if (hasButtons)
        {
            FlagsUI.Show();
            // Lifts the captions above the buttons; the position is restored once the scene has
            // ended.
            Captions?.Adjust2DPosition(new Vector2(0, FlagsPopup.CaptionsAbove));
        }
        yield return Wait.Seconds(PauseBeforeScene);
        yield return PlayRoundCR();
        Captions?.HideCaptions();
        Captions?.ResetPositionToOriginal();
        if (hasButtons)
            yield return FlagsUI.HideCR();
        if (round.PreAnalysisPopup)
            yield return AskForAnalysisCR();
        yield return ReviewCR();
    }

    private IEnumerator AskForAnalysisCR()
    {
        string terms = $"{ObservationData.ID}/preAnalysisPopup";
        BriefDialog.PopulateWithLocalisationIDs($"{terms}/header", $"{terms}/text", $"{terms}/button1", $"{terms}/button2");
        yield return BriefDialog.ShowCR();
        yield return BriefDialog.WaitForUserSelectionCR();
        int choice = BriefDialog.SelectedOption;
        yield return BriefDialog.HideCR();
        // Any answer but the first returns to RoundCR, which goes on to the results.
        if (choice != 0)
            yield break;
        // The review that would report the results is left out on this path, so they are posted
        // here.
        PostResults();
        NodeOwner?.OnExit(ObservationNode.SkipAnalysisOption);
        // Never returns, which keeps RoundCR from opening the results after the exit was
        // requested.
        yield return Wait.Until(static () => false); // The step ends with this frame.
    }
}
