/*
 * Plays the instruction panels one after another on an activities machine of its own. Panels steer
 * it from inside: RequestPanel names the panel to open once the current one has finished, and
 * ExitSequence ends the loop. TimelineCR checks both once per frame, and hides the shared frame at
 * the end. Each panel gets its data from CreatePanelData, which looks up the texts just before the
 * panel opens.
 */
using Mirevo.Engine;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Activities;
using Mirevo.UI;
using System.Collections;

namespace Mirevo.Activities.Observing.Instructions;

/// <summary>Shows panels in one frame: with a headset first how triggers are pulled, then the rules.</summary>
public sealed class ObservationInstructionsSequence : Sequence
{
    /// <summary>In the state of the session: the learner knows the triggers.</summary>
    public const string OBSERVATION_INTRO_WAS_PLAYED = "observationIntroWasPlayed";

    private const string TutorialTerms = "dialog/observationInstructions/VrTutorialPanel";

    private readonly ActivitiesMachine _activitiesMachine = new();
    /// <summary>
    /// The panel to open next, or null if none is waiting. A request made while a panel is running
    /// stays here until the machine stops.
    /// </summary>
    private ObservationInstructionsPanelType? _requestedPanel;
    private bool _exit;

    public ObservationData ObservationData { get; set; } = new();

    /// <summary>The term above those of the rules.</summary>
    public string TranslationID { get; set; } = "";

    public bool ForcePlayVrTutorial { get; set; }

    public required DialogUI MainDialogUI { get; init; }

    public required IReadOnlyDictionary<ObservationInstructionsPanelType, Template> Panels { get; init; }

    public void RequestPanel(ObservationInstructionsPanelType type) => _requestedPanel = type;

    public void ExitSequence() => _exit = true;

    /// <summary>The frame grows around a panel.</summary>
    internal void MakeRoomFor(Box panel)
    {
        // Starts from the height of the empty frame, as the template sets it, not from the height
        // that the previous panel left behind.
        MainDialogUI.Box.Height = 2 * Metrics.PanelPadding;
        DialogUtility.ResizeVertically(MainDialogUI.Box, panel);
    }

    protected override IEnumerator TimelineCR()
    {
        // The tutorial stores the same text, so both sides have to format the value alike. Without
        // a session the state is null, and the learner counts as new to the triggers.
        bool knowsTriggers = ScenarioManager.Instance?.CurrentSession?.GetState(OBSERVATION_INTRO_WAS_PLAYED) == $"{true}";
        bool needsTutorial = AppSettings.Features.VR && (ForcePlayVrTutorial || !knowsTriggers);
        RequestPanel(needsTutorial ? ObservationInstructionsPanelType.VrTutorial : ObservationInstructionsPanelType.Rules);
        MainDialogUI.Show();
        // A panel that cannot be shown keeps nobody from the exercise.
        while (!_exit && (_activitiesMachine.MachineRunning || _requestedPanel is not null))
        {
            // Only one panel runs at a time. The value is there: with the machine stopped, the
            // loop goes on only if a panel is requested.
            if (!_activitiesMachine.MachineRunning)
                Open(_requestedPanel!.Value);
            yield return null;
        }
        yield return MainDialogUI.HideCR();
    }

    /// <summary>
    /// The machine belongs to this sequence and is disposed of with it.
    /// </summary>
    protected override void OnDestroy() => _activitiesMachine.Dispose();

    private void Open(ObservationInstructionsPanelType type)
    {
        // Cleared before the lookup, so that a missing template leaves nothing to wait for: the
        // loop ends instead of trying again in each frame.
        _requestedPanel = null;
        if (!Panels.TryGetValue(type, out var panel))
        {
            Log.Error("Observation", $"No template found for panel type: {type}");
            return;
        }
        _activitiesMachine.InitialiseMachine([new Activity(panel, CreatePanelData(type))], MainDialogUI.Object);
        _activitiesMachine.StartMachine();
    }

    private ActivityData CreatePanelData(ObservationInstructionsPanelType type) => type switch
    {
        ObservationInstructionsPanelType.VrTutorial => new ObservationVrTutorialPanelData(
            Localisation.GetText($"{TutorialTerms}/title"),
            [.. Enumerable.Range(1, 4).Select(static number => Localisation.GetText($"{TutorialTerms}/instruction{number}"))],
            Localisation.GetText($"{TutorialTerms}/button")),
        _ => CreateRules(),
    };

    /// <summary>
    /// The texts depend on the platform and on the first round alone. On a desktop with a
    /// categorised round, the rules come from "leftRule/desktop" and "rightRule/desktop"; otherwise
    /// "singleRule/desktop" fills the right rule and the left one stays empty, which is how the
    /// panel data recognises a single rule.
    /// </summary>
    private ObservationRulesPanelData CreateRules()
    {
        var platform = FindPlatform();
        // Terms end in lower case: Desktop becomes "desktop".
        string suffix = $"{platform}".ToLowerInvariant();
        // With no rounds the pattern does not match, and the single rule is used.
        bool isCategorised = ObservationData.Rounds is [{ Categorised: true }, ..];
        return new ObservationRulesPanelData(
            platform,
            GetText("title"),
            GetText("listenTo"),
            isCategorised ? GetText($"leftRule/{suffix}") : "",
            GetText(isCategorised ? $"rightRule/{suffix}" : $"singleRule/{suffix}"),
            GetText("choices"),
            GetText($"prompt/{suffix}"));
    }

    /// <summary>Without a headset, those for a mouse count if the unit has any.</summary>
    private ObservationInstructionsPanelPlatform FindPlatform() => !AppSettings.Features.VR && GetText("prompt/desktop").Length > 0
        ? ObservationInstructionsPanelPlatform.Desktop
        : ObservationInstructionsPanelPlatform.Vr;

    private string GetText(string term) => Localisation.GetText($"{TranslationID}/{term}");
}
