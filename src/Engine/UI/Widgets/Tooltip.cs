using System.Collections;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Painting;
using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Beside a control: tells what it does when the pointer rests on it.</summary>
public sealed class Tooltip : BoxComponent, IHoverHandler
{
    private Routine? _waiting;
    private Column? _bubble;

    /// <summary>Empty for what the button is called.</summary>
    public string Text { get; set; } = "";

    public void OnPointerEnter(PointerEvent pointer) => _waiting = StartRoutine(ShowCR());

    public void OnPointerExit(PointerEvent pointer) => Hide();

    protected override void OnDisable() => Hide();

    private IEnumerator ShowCR()
    {
        yield return Wait.RealSeconds(Motion.TooltipDelay);
        var canvas = Box.Canvas!;
        _bubble = canvas.AddPanel(Surface.Tooltip, new Edges(Space.Small, Space.Tiny));
        _bubble.Object.Add<Group>().LetsPressesThrough = true;
        _bubble.AddText(Text.Length > 0 ? Text : Object.Get<Button>().Word, TypeStyle.BodySmall);
        var control = Box.ToCanvas.Map(Box.Area);
        var size = _bubble.Box.Size;
        bool fits = control.Right + Space.Small + size.X <= canvas.Box.Size.X;
        float left = fits ? control.Right + Space.Small : control.Left - Space.Small - size.X;
        float start = canvas.Box.IsRightToLeft ? canvas.Box.Size.X - left - size.X : left;
        _bubble.Pin(Anchor.TopLeft, start, control.MidY - size.Y / 2);
    }

    private void Hide()
    {
        _waiting?.Stop();
        if (_bubble.Exists())
            _bubble.Object.Destroy();
    }
}
