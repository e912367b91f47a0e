/*
 * Builds the page on which a learner picks a checkpoint: a header, the unit's picture and
 * description on the left, and a button for each checkpoint on the right. Fill reads each state
 * once while building, so the page does not follow later changes in the session. It acts only
 * through the callbacks it gets; CheckpointSelectionSequence, for one, notes the choice and moves
 * the unit there after closing the page.
 */
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using static Mirevo.Sessions.Session;

namespace Mirevo.Sessions.Choosing;

/// <summary>The checkpoints of a unit beside its picture.</summary>
internal static class CheckpointsPage
{
    private const float Top = 84;
    private const float PictureWidth = 304;
    /// <summary>
    /// Height of one checkpoint button; its inner row fills it with no vertical margin.
    /// </summary>
    private const float RowHeight = 60;

    /// <param name="goBack">Null without a way back.</param>
    /// <param name="restart">Begins the unit anew; null where that is not offered.</param>
    public static void Fill(
        Group page,
        UnitInfo unit,
        Scenario scenario,
        Session session,
        Action<CheckpointNode> choose,
        Action? goBack = null,
        Action? restart = null)
    {
        var header = page.AddRow(Space.Normal).Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY).Sized(height: Metrics.Button);
        if (goBack is not null)
            header.AddIconButton("arrow_back", goBack);
        header.AddText(unit.GetDisplayName(), TypeStyle.Title);
        var side = page.AddColumn(Space.Normal).Pin(Anchor.TopLeft, Metrics.MarginX, Top).Sized(PictureWidth);
        UnitCard.AddPicture(side, unit).Sized(height: 172);
        side.AddText(Localisation.GetText($"manifest/{unit.ID}/description"), colour: Palette.TextSoft);
        // The button exists only with a callback, so a caller that passes none, like
        // CheckpointSelectionSequence, shows no restart.
        if (restart is not null)
            side.AddRow().AddButton(Localisation.GetText("unitList/restart"), restart, icon: "replay");
        var rows = page.AddColumn(Space.Small).Pin(Anchor.TopRight, Metrics.MarginX, Top).Sized(608);
        // Checkpoints that are marked as not on the menu are left out. Each button's callback
        // captures its own checkpoint, as a foreach variable is new in each round.
        foreach (var checkpoint in scenario.GetOrderedCheckpointNodes(includeNotOnMenu: false))
            AddCheckpoint(rows, checkpoint, session, () => choose(checkpoint));
    }

    private static void AddCheckpoint(Column rows, CheckpointNode checkpoint, Session session, Action choose)
    {
        var state = StateOf(checkpoint, session);
        bool isCurrent = state == CheckpointProgressState.Current;
        var button = rows.AddButton(isCurrent ? ControlStyle.CardChosen : ControlStyle.Card, choose).Sized(height: RowHeight);
        // Only Disabled blocks the button; completed checkpoints stay open so that they can be
        // replayed.
        button.IsInteractable = state != CheckpointProgressState.Disabled;
        var row = button.AddRow(Space.Normal).Fill(new Edges(Space.Normal, 0));
        row.AddText(checkpoint.OrderID, TypeStyle.Title);
        row.AddText(Localisation.GetText($"courseMenu/{checkpoint.ID}"), TypeStyle.Heading).Grow();
        // The default covers Current, and NotPassed where UnlockCheckpoints leaves it open; both
        // offer "start".
        var (icon, term) = state switch
        {
            CheckpointProgressState.Complete => ("replay", "replay"),
            CheckpointProgressState.Disabled => ("lock", "locked"),
            _ => ("play_arrow", "start"),
        };
        row.AddLabel(icon, Localisation.GetText($"unitList/checkpoints/{term}"));
    }

    /// <summary>Open is what the learner has reached.</summary>
    private static CheckpointProgressState StateOf(CheckpointNode checkpoint, Session session)
    {
        // Comes before the session's own state, so the current checkpoint stays open and
        // highlighted even if the session has it as not passed.
        if (checkpoint.ID == session.CurrentCheckpointID)
            return CheckpointProgressState.Current;
        var state = session.GetCheckpointProgressState(checkpoint.ID);
        // Turns NotPassed into Disabled unless UnlockCheckpoints is on; other states pass
        // unchanged.
        return state == CheckpointProgressState.NotPassed && !ConfigManager.GetBool(Keys.UnlockCheckpoints)
            ? CheckpointProgressState.Disabled
            : state;
    }
}
