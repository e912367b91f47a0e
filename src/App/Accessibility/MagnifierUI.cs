/*
 * Shows a strip of buttons that steers the magnifier and keeps no zoom or size of its own. Presses
 * go to Magnifier, and after a zoom step the percentage and both zoom buttons are set from its
 * CurrentZoom. Magnifier must be set before Show, which reads from it.
 */
using Mirevo.UI;
using Mirevo.UI.Placement;

namespace Mirevo.Accessibility;

/// <summary>The strip that sets the magnifier: zoom, size, and a way to be rid of the lens for a while.</summary>
public sealed class MagnifierUI : BoxComponent, IHideable
{
    private Button _zoomIn = null!;
    private Button _zoomOut = null!;
    private Text _currentZoom = null!;

    public Magnifier Magnifier { get; set; } = null!;

    public bool Visible => Object.ActiveSelf;

    /// <summary>No popup: it stays in use whatever opens.</summary>
    public void Show(Action? onComplete = null)
    {
        Object.ActiveSelf = true;
        // Switching on can put the zoom back to 1 while the strip is hidden, so label and buttons
        // are brought up to date here.
        UpdateZoom();
        Announcements.PlayAnnouncement(Announcements.AnnouncementType.PopupAppear);
        onComplete?.Invoke();
    }

    public void Hide(Action? onComplete = null)
    {
        Object.ActiveSelf = false;
        Announcements.PlayAnnouncement(Announcements.AnnouncementType.PopupClose);
        onComplete?.Invoke();
    }

    protected override void Build()
    {
        Object.Add(new FreePlace { Wanted = Anchor.BottomLeft });
        var row = Object.Add<Row>();
        row.Padding = Metrics.StripPadding;
        Object.Add<Background>().Surface = Surface.Strip;
        // Magnifier is looked up at the press, so it may still be unset while this is built.
        _zoomOut = this.AddIconButton("remove", "magnifier/zoomOut", () => Zoom(-1), ControlStyle.Bare);
        _currentZoom = this.AddText("", TypeStyle.Label).Sized(Metrics.Strip);
        _currentZoom.Align = Align.Centre;
        _zoomIn = this.AddIconButton("add", "magnifier/zoomIn", () => Zoom(1), ControlStyle.Bare);
        this.AddIconButton("fullscreen_exit", "magnifier/small", () => Magnifier.UpdateLensSize(Magnifier.LensSize.Small), ControlStyle.Bare);
        this.AddIconButton("fullscreen", "magnifier/large", () => Magnifier.UpdateLensSize(Magnifier.LensSize.Large), ControlStyle.Bare);
        // Only the lens goes: the strip stays, and either size button brings the lens back.
        this.AddIconButton("visibility_off", "magnifier/hide", () => Magnifier.ToggleLens(false), ControlStyle.Bare);
        Object.ActiveSelf = false;
    }

    private void Zoom(int direction)
    {
        Magnifier.UpdateZoom(direction);
        UpdateZoom();
    }

    private void UpdateZoom()
    {
        // Read after clamping: 2 gives 200 percent with both buttons usable, while 1 disables
        // zooming out and 4 zooming in.
        float zoom = Magnifier.CurrentZoom;
        _currentZoom.Value = Localisation.WritePercent(MathF.Round(100 * zoom));
        (_zoomOut.IsInteractable, _zoomIn.IsInteractable) = (zoom > Magnifier.MinMagnifierZoom, zoom < Magnifier.MaxMagnifierZoom);
    }
}
