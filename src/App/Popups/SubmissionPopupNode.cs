/*
 * Offers the ways on after a talk as a popup of cards, and picks text and buttons by sign-in, by
 * settings and by whether a coach took part. OnEnter stores the chosen ids in _buttons and hands
 * the same array to the popup sequence. The sequence answers with a numbered port, which OnExit
 * turns back into an id through that array, so OnEnter has to run first.
 */
using Mirevo.Analysis.Reports;
using Mirevo.LanguageModel;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;

namespace Mirevo.Popups;

/// <summary>Asks whether a teacher may see a talk, or whether the learner wants to talk again before.</summary>
public sealed class SubmissionPopupNode : StepNode
{
    private const string SubmitFull = "submitFull";
    private const string SubmitBase = "submitBase";
    private const string ReplayChat = "replayChat";
    private const string ReplayCoach = "replayCoach";
    private const string ExitWithoutSubmission = "exitWithoutSubmission";

    /// <summary>
    /// The order matters: the place of an id here is the number in the popup's port.
    /// </summary>
    private string[] _buttons = [];

    public StepTemplate? PopupPrefab { get; set; } = new GenericPopupTemplate { AsCards = true };

    /// <summary>The others only come after a talk with a coach.</summary>
    public override IEnumerable<string> Outputs => [SubmitBase, ReplayChat, ExitWithoutSubmission];

    public override IEnumerable<string> OptionalOutputs => [.. base.OptionalOutputs, SubmitFull, ReplayCoach];

    public override void OnEnter()
    {
        base.OnEnter();
        var values = CustomisationsStorage.Current;
        bool isMandatory = values.GetCurrentCustomisationValue("submissionMandatory", true);
        bool isCoachMandatory = values.GetCurrentCustomisationValue("aiCoachSelfReflectionSubmissionMandatory", true);
        bool hasCoach = RoleplayConversationTracker.Current.GetAllConversations()
            .Exists(static talk => talk.ConversationMode == LLMConversationMode.AICoach);
        // A missing profile manager does not count as signed out; then only the setting decides.
        bool isAlone = UserProfileManager.Instance is { UserSignedIn: false } || AppSettings.KeepsLearnerDataHere;
        _buttons = isAlone ? GetButtonIDsAlone(hasCoach) : GetButtonIDs(hasCoach, isMandatory, isCoachMandatory);
        if (PopupPrefab is null)
        {
            MVLogger.Log("SubmissionPopupNode: Popup prefab not assigned!", LogClassification.Error);
            OnExit("exit");
        }
        else if (InstantiatePrefabObj<GenericPopupSequence>(PopupPrefab) is { } popup)
        {
            // With a coach, a mandatory submission and an optional coach part, the term ends in
            // "full/mandatory_optional".
            popup.LocalisationID = isAlone
                ? "dialog/roleplay/submission/alone"
                : $"dialog/roleplay/submission/{(hasCoach ? "full" : "base")}/{Name(isMandatory)}_{Name(isCoachMandatory)}";
            popup.ButtonIDs = _buttons;
        }

        static string Name(bool isMandatory) => isMandatory ? "mandatory" : "optional";
    }

    /// <summary>A button leads through the port of its name. Whoever leaves in another way has done with the talk.</summary>
    public override void OnExit(string preferredExitPort)
    {
        // With replayChat and submitBase on offer, "buttons 1" gives 1 and leaves through
        // "submitBase". A port such as "exit" gives -1, since 0 is a button, and is passed on
        // unchanged after the talks are cleared.
        int pressed = Enumerable.Range(0, _buttons.Length).FirstOrDefault(number => PopupSequence.PortOf(number) == preferredExitPort, -1);
        if (pressed < 0)
            RoleplayConversationTracker.Current.Clear();
        base.OnExit(pressed < 0 ? preferredExitPort : _buttons[pressed]);
    }

    /// <summary>Whoever is not signed in has no teacher to hand anything in to.</summary>
    private static string[] GetButtonIDsAlone(bool hasCoach) =>
        hasCoach ? [ReplayChat, ReplayCoach, ExitWithoutSubmission] : [ReplayChat, ExitWithoutSubmission];

    /// <summary>
    /// Cases are tried from the top. A mandatory coach part leaves only submitFull to hand in,
    /// whatever isMandatory says; without a coach that third value is ignored. The way out without
    /// submission comes only where nothing that applies is mandatory.
    /// </summary>
    private static string[] GetButtonIDs(bool hasCoach, bool isMandatory, bool isCoachMandatory) =>
        (hasCoach, isMandatory, isCoachMandatory) switch
        {
            (true, _, true) => [ReplayChat, ReplayCoach, SubmitFull],
            (true, true, false) => [ReplayChat, ReplayCoach, SubmitBase, SubmitFull],
            (true, false, false) => [ExitWithoutSubmission, ReplayChat, ReplayCoach, SubmitBase, SubmitFull],
            (false, true, _) => [ReplayChat, SubmitBase],
            _ => [ExitWithoutSubmission, ReplayChat, SubmitBase],
        };
}
