/*
 * Puts a strip with one button in the upper right corner, which opens the hub's VRMenu panel.
 * Update decides in every frame whether the strip shows and whether its button answers.
 */
namespace Mirevo.Menus.Hub;

/// <summary>The way into the hub while a unit plays, in the upper corner.</summary>
internal sealed class MenuButton : BoxComponent
{
    private Row _strip = null!;
    private Button _button = null!;

    protected override void Build()
    {
        _strip = this.AddRow().Pin(Anchor.TopRight, Metrics.MarginX, Metrics.MarginY);
        _strip.Padding = Metrics.StripPadding;
        _strip.Object.Add<Background>().Surface = Surface.Strip;
        _button = _strip.AddIconButton(
            "menu",
            "menu/title",
            static () => ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.VRMenu),
            ControlStyle.Bare);
    }

    protected override void Update()
    {
        // Without a hub the pattern fails, and the strip stays hidden.
        bool isShown = ApplicationUI.InsideContent
            && ApplicationUI.Instance is { AllowUIMenus: true } hub
            && !hub.CheckIfAnyPanelIsOpen();
        if (_strip.Object.ActiveSelf != isShown)
            _strip.Object.ActiveSelf = isShown;
        // Where a soft pause is not allowed, the button stays in sight but rests.
        _button.IsInteractable = AppSettings.SoftPauseAllowed;
    }
}
