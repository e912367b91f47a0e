/*
 * Builds the developers' menu in one go when Make is called: log panels under tabs, and beside
 * them switches and buttons that call DebugModeController. The panels are made together, and
 * changing tabs only switches them on and off. The menu keeps no copy of what is on; each switch
 * asks a function for it. A DebugModeController must exist beforehand, since filling the menu
 * reads its overlays.
 */
using Mirevo.DevTools.Logs;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.Voice.Recording;

namespace Mirevo.DevTools.Mode;

/// <summary>The developers' menu: the log, and switches for what <see cref="DebugModeController"/> can do. It speaks English, as the log does.</summary>
public sealed class DebugMenuUI : DialogUI
{
    private const float Width = 944;
    private const float Height = 528;
    private const float SideWidth = 264;
    private const float CrossOverhang = 10;

    /// <summary>
    /// The order counts: the place of an entry is the index of its tab and of its page. Each entry
    /// brings a function because AddChild needs the panel's type at compile time.
    /// </summary>
    private static readonly (string Name, Func<Box, ScrollableTextDisplayUI> Add)[] _panels =
    [
        ("Log", static pages => pages.AddChild<DebugDisplayLogPanel>()),
        ("Steps", static pages => pages.AddChild<DebugStepsPanel>()),
        ("Transcript", static pages => pages.AddChild<DebugTranscriptPanel>()),
        ("Texts", static pages => pages.AddChild<DebugLocalisationPanel>()),
    ];

    private static DebugModeController Controller => DebugModeController.Instance!;

    public static DebugMenuUI Make(DialogStage stage)
    {
        var menu = stage.AddDialog<DebugMenuUI>(nameof(DebugMenuUI), Width).Sized(Width, Height);
        (menu.Layer, menu.RoomView) = (Layers.Application, RoomView.Veiled);
        menu.Fill();
        return menu;
    }

    private void Fill()
    {
        var title = this.AddRow();
        // The negative padding lets the close button reach 10 beyond the row.
        title.Padding = new Edges(0, 0, -CrossOverhang, 0);
        title.AddText(Localisation.GetText("developer/menu"), TypeStyle.Title).Grow();
        title.AddIconButton("close", "icons/close", () => Hide(), ControlStyle.Bare);
        var body = this.AddRow(Space.Large).Grow();
        body.Across = Align.Stretch;
        AddLogs(body.AddColumn(Space.Small).Grow());
        var side = body.AddColumn(Space.Tiny).Sized(SideWidth);
        AddToggles(side.AddColumn());
        side.AddSpace();
        AddActions(side);
        // Checked once, while the menu is filled: a menu made outside a unit does not gain the
        // button later.
        if (StepSequencer.Instance is { InsideContent: true })
            side.AddButton("Edit what people do", () => Hide(Controller.EditAnimations), ControlStyle.Primary).Sized(height: Metrics.ButtonCompact);
    }

    private static void AddLogs(Column column)
    {
        var bar = column.AddChild<TabBar>();
        bar.IsEven = true;
        var pages = column.AddChild<Box>("Pages").Grow();
        foreach (var (name, add) in _panels)
        {
            bar.AddTab(name);
            var page = add(pages).Fill();
            // The new page is already counted, so the count is 1 for the first page alone, which
            // starts open while the others start hidden.
            page.Object.ActiveSelf = pages.Object.Children.Count == 1;
        }
        bar.Changed.Add(open =>
        {
            // With open at 2, the page with sibling index 2 is switched on and the rest off. This
            // holds only while the box has no children but the pages, in the order of the tabs.
            foreach (var page in pages.Object.Children)
                page.ActiveSelf = page.SiblingIndex == open;
        });
    }

    /// <summary>
    /// Pairs each switch with a function that reads the present state and an action that changes
    /// it. The actions take no value, so they have to find out for themselves which way to go.
    /// </summary>
    private static void AddToggles(Column column)
    {
        AddToggle("Where the unit stands", IsShown(Controller.CurrentInfoOverlay), Controller.ToggleInfoOverlay);
        AddToggle("Frames per second", IsShown(Controller.VideoInfoOverlay), Controller.ToggleVideoOverlay);
        AddToggle("Language model", IsShown(Controller.LLMOverlay), Controller.ToggleLLMOverlay);
        AddToggle("Buttons to skip", IsShown(Controller.ShortcutOverlay), Controller.ToggleShortcutOverlay);
        // The pattern is also false when there is no manager or no profile, so the switch then
        // shows off.
        AddToggle("Onboarding to come", static () => UserProfileManager.Instance is { UserProfile.CompletedOnboarding: false }, DebugModeController.ToggleOnboarding);
        AddToggle("Console", IsShown(Controller.TerminalOverlay), Controller.ToggleTerminal);
        AddToggle("Scores of answers", static () => Keys.ConversationDebugFlags.Value, DebugModeController.ToggleConversationFlags);

        // The overlay is taken while the menu is filled, but ActiveSelf is read at each call, so
        // the answer stays current.
        static Func<bool> IsShown(Component overlay) => () => overlay.Object.ActiveSelf;

        void AddToggle(string text, Func<bool> isOn, Action change)
        {
            var row = column.AddRow();
            row.AddText(text).Grow();
            var toggle = row.AddChild<Switch>();
            // Set quietly, because raising Changed here would change the very state that is being
            // shown.
            toggle.SetQuietly(isOn());
            // What the switch reports is ignored and isOn is asked after the change. If the
            // overlay is still hidden after a press, the switch goes back to off.
            toggle.Changed.Add(_ =>
            {
                change();
                toggle.SetQuietly(isOn()); // Not everything can be changed at any time.
            });
        }
    }

    private static void AddActions(Column column)
    {
        AddAction("Unlock all units", DebugModeController.UnlockAllUnits);
        AddAction("Unlock all checkpoints", DebugModeController.UnlockAllCheckpoints);
        AddAction("Record without a countdown", DebugModeController.RemoveCountdown);
        // Recording is checked at each press, so the one button both starts and stops the test. A
        // missing microphone counts as not recording and leads to TestMicrophone.
        AddAction("Test the microphone", static () =>
        {
            if (MVMicrophone.Instance?.IsRecording() == true)
                DebugModeController.StopMicrophone();
            else
                DebugModeController.TestMicrophone();
        });

        void AddAction(string text, Action act) => column.AddButton(text, act).Sized(height: Metrics.ButtonCompact);
    }
}
