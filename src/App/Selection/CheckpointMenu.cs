using Mirevo.Avatars;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Saving;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.UI;
using static Mirevo.Sessions.Session;

namespace Mirevo.Selection;

/// <summary>Finds out which checkpoints of a unit are open to the learner, and fills panels with them.</summary>
public sealed class CheckpointMenu
{
    private readonly UnitInfo _unit;
    private readonly Scenario _scenario;
    private readonly Session? _session;
    private readonly List<CheckpointNode> _nodes;

    /// <param name="unit">Its scenario has to be loaded.</param>
    public CheckpointMenu(UnitInfo unit)
    {
        (_unit, _scenario) = (unit, unit.Scenario!);
        var selection = ContentTracker.Current;
        _session = ScenarioManager.Instance!.GetSession(
            new LocalSessionID(unit.ID, selection.SelectedAssignmentID, selection.SelectedUniquePathwayUnitID));
        _nodes = [.. _scenario.GetOrderedCheckpointNodes(includeNotOnMenu: false).OrderByDescending(IsAvailable)];
        if (Keys.HideLockedCheckpoints.Value)
            _nodes.RemoveAll(node => !IsAvailable(node));
    }

    private static bool AvoidsVoice => Keys.VoiceAlternativeInput.Value;

    public CheckpointNode First => _nodes[0];

    public void Fill(CheckpointSelectionUI panel) =>
        panel.Populate(new UnitOffer(_unit).Describe(), _scenario.CheckpointMenuType, Describe());

    /// <summary>Some units also offer to go on or to go to the end while they play.</summary>
    /// <param name="choose">Gets the last checkpoint once the learner is sure.</param>
    public void AddWays(CheckpointSelectionUI panel, Action goOn, Action<CheckpointNode> choose)
    {
        if (_scenario.CheckpointMenuType != CheckpointMenuType.Modular)
            return;
        panel.AddWay("play_arrow", Localisation.GetText("checkpointButtons/continue"), goOn).IsInteractable = !AvoidsVoice;
        if (_scenario.GetFinishButton() is { } finish)
            panel.AddWay("flag", Localisation.GetText("checkpointButtons/finish"), () => Choose(finish, choose));
    }

    /// <summary>As the cards show them, in order.</summary>
    public IReadOnlyList<CheckpointDescription> Describe()
    {
        var cards = _nodes.ConvertAll(Describe);
        int next = cards.FindIndex(static card => card.State == CheckpointProgressState.Current);
        if (next < 0)
            next = _nodes.FindIndex(node => ProgressOf(node) == CheckpointProgressState.Passed && StateOf(node) == CheckpointProgressState.Passed);
        if (next < 0)
            next = cards.FindIndex(static card => card.IsOpen);
        if (next >= 0)
            cards[next] = cards[next] with { IsNext = true };
        return cards;
    }

    /// <param name="number">Its place in the list.</param>
    /// <param name="choose">Gets the checkpoint once the learner is sure.</param>
    public void Choose(int number, Action<CheckpointNode> choose) => Choose(_nodes[number], choose);

    /// <summary>Who does not want to speak is warned first.</summary>
    public static void Choose(CheckpointNode node, Action<CheckpointNode> choose)
    {
        if (NeedsWarning(node))
            ChooseAfterWarning(node, choose).Forget("Warning of speech");
        else
            choose(node);
    }

    /// <summary>Ends what plays, and goes on with the same unit from there.</summary>
    public static void PlayFrom(CheckpointNode checkpoint)
    {
        var details = Stay.InUnit.Get<UnitMetadata>();
        Stay.InUnit.End();
        Stay.InUnit.Keep(details); // It is still the same unit.
        ScenarioManager.Instance!.CurrentSession?.GoBackTo(checkpoint.ID);
        ScenarioManager.Instance.EndExercise();
        var scenario = ScenarioManager.Instance.UnitScenario!;
        EnvironmentManager.Instance?.FromCheckpoint = true;
        StepSequencer.Instance!.AbortCurrentSequence();
        StepSequencer.Instance.PopToTopOfStackAndPlay(scenario.Graph.Value, checkpoint);
        ResetPeople();
    }

    /// <summary>Nobody goes on with what they were saying, and the learner is back in their own place.</summary>
    private static void ResetPeople()
    {
        if (AvatarManager.Instance is not { } people)
            return;
        foreach (var avatar in people.GetActiveAvatars(includeUser: true))
        {
            avatar.Say(null);
            avatar.SetToIdleAnimation();
        }
        if (people.UserAvatar is { Object.ActiveInTree: true } user)
            PlayerRigManager.Instance?.ActiveRig.SwitchToAvatarsPoV(user, PlayerRig.PoVMode.Embodied);
    }

    private static async Task ChooseAfterWarning(CheckpointNode node, Action<CheckpointNode> choose)
    {
        const string Terms = "dialog/voiceAltInput";
        if (await Confirmation.Ask(SystemUIManager.UIType.Standard, $"{Terms}/title", $"{Terms}/description", "CANCEL", "PLAY"))
            choose(node);
    }

    private static bool NeedsWarning(CheckpointNode node) => node.RequiresVoiceInput && AvoidsVoice;

    private CheckpointDescription Describe(CheckpointNode node) => new(
        node.OrderID, Localisation.GetText($"courseMenu/{node.ID}"), node.Category, StateOf(node), IsWithoutVoice: NeedsWarning(node));

    private bool IsAvailable(CheckpointNode node) =>
        UserProfileManager.Instance!.IsCheckpointAvailableToUser(_scenario.ID, node.ID);

    /// <summary>Passed, but not complete, is what the learner may begin with.</summary>
    private CheckpointProgressState ProgressOf(CheckpointNode node)
    {
        var saved = _session?.GetCheckpointProgressState(node.ID) ?? CheckpointProgressState.NotPassed;
        bool isOpen = _scenario.UnlockedCheckpoints || Keys.UnlockCheckpoints.Value;
        return saved == CheckpointProgressState.NotPassed && isOpen ? CheckpointProgressState.Passed : saved;
    }

    private CheckpointProgressState StateOf(CheckpointNode node)
    {
        if (!IsAvailable(node))
            return CheckpointProgressState.Disabled;
        if (IsLocked(node))
            return CheckpointProgressState.NotPassed;
        if (IsPlayingNow(node))
            return CheckpointProgressState.Current;
        var progress = ProgressOf(node);
        bool isFinished = _session?.Completed == true && progress == CheckpointProgressState.Complete;
        return node == First && !isFinished ? CheckpointProgressState.Passed : progress; // There is always a way to begin.
    }

    /// <summary>Others have to be completed before it.</summary>
    private bool IsLocked(CheckpointNode node) =>
        _scenario.LockedSettings.Find(setting => setting.LockedCheckpoint == node.ID) is { } setting
        && setting.UnlockCheckpointWhenPassed.Exists(
            id => _session?.GetCheckpointProgressState(id) != CheckpointProgressState.Complete);

    private bool IsPlayingNow(CheckpointNode node) => _scenario.HighlightCurrentCheckpoint
        && StepSequencer.Instance is { InsideContent: true }
        && ScenarioManager.Instance!.CurrentSession?.CurrentCheckpointID == node.ID;
}
