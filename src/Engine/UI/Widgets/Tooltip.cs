using System.Collections;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Painting;
using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>On a control: tells what it does when the pointer rests on it.</summary>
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
        string text = Text.Length > 0 ? Text : Object.Get<Button>().Word;
        if (text.Length == 0)
            yield break;
        var canvas = Box.Canvas!;
        _bubble = canvas.AddPanel(Surface.Tooltip, new Edges(Space.Small, Space.Tiny));
        _bubble.Object.Add<Group>().LetsPressesThrough = true;
        _bubble.AddText(text, TypeStyle.BodySmall);
        var control = Box.ToCanvas.Map(Box.Area);
        var (size, screen) = (_bubble.Box.Size, canvas.Box.Size);
        float left = Math.Clamp(control.MidX - size.X / 2, Space.Tiny, Math.Max(Space.Tiny, screen.X - size.X - Space.Tiny));
        bool fitsBelow = control.Bottom + Space.Tiny + size.Y <= screen.Y;
        float top = fitsBelow ? control.Bottom + Space.Tiny : control.Top - Space.Tiny - size.Y;
        _bubble.Pin(Anchor.TopLeft, canvas.Box.IsRightToLeft ? screen.X - left - size.X : left, top);
    }

    private void Hide()
    {
        _waiting?.Stop();
        if (_bubble.Exists())
            _bubble.Object.Destroy();
    }
}
