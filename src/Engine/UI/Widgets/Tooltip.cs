/*
 * Shows a bubble with a short text after the pointer has rested on a control for a while. Entering
 * starts a routine that waits, builds the bubble on the canvas and then places it. Leaving,
 * clicking the button and being disabled all lead to Hide, which ends both the wait and the
 * bubble.
 */
using System.Collections;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Painting;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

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

    /// <summary>Whoever has pressed it knows what it does, and wants to see what that opened.</summary>
    protected override void OnStart() => Object.Find<Button>()?.Clicked.Add(Hide);

    protected override void OnDisable() => Hide();

    private IEnumerator ShowCR()
    {
        yield return Wait.RealSeconds(Motion.TooltipDelay);
        // Without a text of its own it needs a Button on the same object, and if that has no word
        // either, no bubble appears.
        string text = Text.Length > 0 ? Text : Object.Get<Button>().Word;
        if (text.Length == 0)
            yield break;
        var canvas = Box.Canvas!;
        _bubble = canvas.AddPanel(Surface.Tooltip, new Edges(Space.Small, Space.Tiny));
        _bubble.Object.Add<Group>().LetsPressesThrough = true;
        _bubble.AddText(text, TypeStyle.BodySmall);
        // The bubble is filled first, because its place depends on its size.
        var (left, top) = FindPlace(canvas, _bubble.Box.Size);
        _bubble.Pin(Anchor.TopLeft, canvas.Box.IsRightToLeft ? canvas.Box.Size.X - left - _bubble.Box.Size.X : left, top);
    }

    /// <summary>Below the control if there is room, and otherwise beside or above it, where it hides the least of others.</summary>
    private (float Left, float Top) FindPlace(Canvas canvas, Vector2 size)
    {
        var control = Box.ToCanvas.Map(Box.Area);
        var screen = canvas.Box.Size;
        // Centred on the control but kept on screen. The inner Max keeps the upper limit from
        // falling below the lower one when the bubble is wider than the screen, on which Clamp
        // would throw.
        float along = Math.Clamp(control.MidX - size.X / 2, Space.Tiny, Math.Max(Space.Tiny, screen.X - size.X - Space.Tiny));
        float level = control.MidY - size.Y / 2;
        (float Left, float Top)[] places =
        [
            (along, control.Bottom + Space.Tiny),
            (along, control.Top - Space.Tiny - size.Y),
            (control.Right + Space.Tiny, level),
            (control.Left - Space.Tiny - size.X, level),
        ];
        var others = canvas.Object.FindAllInChildren<Control>().FindAll(other => other.Object != Object && other.AnswersToPresses)
            .ConvertAll(static other => other.Box.ToCanvas.Map(other.Box.Area));
        // On a tie MinBy takes the first, so the order of the places is the order of preference;
        // if none fits on screen, below is used.
        return places.Where(IsOnScreen).DefaultIfEmpty(places[0]).MinBy(Hidden);

        bool IsOnScreen((float Left, float Top) place) =>
            place.Left >= 0 && place.Top >= 0 && place.Left + size.X <= screen.X && place.Top + size.Y <= screen.Y;

        float Hidden((float Left, float Top) place) => others.Sum(other =>
        {
            var hidden = SKRect.Intersect(other, SKRect.Create(place.Left, place.Top, size.X, size.Y));
            // The covered area: an overlap of 30 by 10 counts 300, and no overlap counts 0.
            return hidden.Width * hidden.Height;
        });
    }

    private void Hide()
    {
        // Stopping the wait keeps a bubble from appearing after the pointer has gone.
        _waiting?.Stop();
        if (_bubble.Exists())
            _bubble.Object.Destroy();
    }
}
