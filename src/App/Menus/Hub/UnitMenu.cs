using Mirevo.Journal;

namespace Mirevo.Menus.Hub;

/// <summary>
/// The strip in the upper corner while a unit plays: pause, and the menu, whose ways open beside it in the same line, so that
/// no face is ever covered. Learners with a headset have a tablet on their hand instead.
/// </summary>
public sealed class UnitMenu : CollapsibleMenu
{
    /// <summary>Notices stand in the same line, and an open menu may need their place.</summary>
    private const int AboveNotices = ScreenFade.DrawingOrder + 3;

    private Canvas _canvas = null!;
    private int _order;
    private Row _strip = null!;
    private Row _fold = null!;
    private Row _ways = null!;
    private Button _pause = null!;
    private PDANonVR _journal = null!;

    /// <summary>Of the strip with the menu folded in.</summary>
    public static float ClosedWidth => Metrics.UnitStrip;

    protected override SceneObject Fold => _fold.Object;

    protected override void Build()
    {
        this.Fill();
        _canvas = Object.FindInParents<Canvas>()!;
        _order = _canvas.Order;
        _strip = this.AddRow().Pin(Anchor.TopRight, Metrics.MarginX, Metrics.MarginY);
        _strip.Padding = Metrics.StripPadding;
        _strip.Object.Add<Background>().Surface = Surface.Strip;
        _fold = _strip.AddRow(Space.Small);
        _ways = _fold.AddRow();
        _fold.AddChild<Background>().Sized(1, Metrics.IconLarge).Surface = new Surface(Palette.Line, 0);
        _fold.Padding = new Edges(0, 0, Space.Small, 0);
        _fold.Object.ActiveSelf = false;
        _pause = _strip.AddIconButton("pause", "menu/pause", static () => PauseController.Instance?.Press(), ControlStyle.Bare);
        _journal = _strip.AddChild<PDANonVR>();
        AddMenuButton(_strip, ControlStyle.Bare);
        _journal.AddReminderTo(this, () => IsOpen);
        OnMenuOpen += _journal.ShowReminder;
        OnMenuClose += _journal.HideReminder;
    }

    protected override void OnStart()
    {
        if (!AppSettings.Features.VR) // Headsets have a tablet.
            PDAManager.Instance?.CurrentPdaDevice = _journal;
    }

    protected override Button AddWay(MenuWay way, Action go)
    {
        var button = AddEntry(_ways, way, go);
        button.Object.Get<Row>().Padding = new Edges(Space.Small, 0);
        return button;
    }

    protected override void Clear() => Scenegraph.DestroyImmediateChildren(_ways.Object);

    protected override void Update()
    {
        base.Update();
        bool isShown = !AppSettings.Features.VR && ApplicationUI.InsideContent && ApplicationUI.Instance is { AllowUIMenus: true } hub
            && (hub.IsOpen(ApplicationUI.PanelType.HardPause) || !hub.CheckIfAnyPanelIsOpen());
        if (!isShown)
            CloseMenu();
        if (_strip.Object.ActiveSelf != isShown)
            _strip.Object.ActiveSelf = isShown;
        _canvas.Order = IsOpen ? AboveNotices : _order;
        if (isShown)
            ShowPause();
    }

    private void ShowPause()
    {
        bool isPaused = PauseController.IsOn;
        _pause.IsInteractable = PauseController.CanBePressed;
        _pause.Term = isPaused ? "menu/resume" : "menu/pause";
        _pause.Object.FindInChildren<Icon>()!.Name = isPaused ? "play_arrow" : "pause";
        MenuButton.IsInteractable = !AppSettings.HardPaused;
    }
}
