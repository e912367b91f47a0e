using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.UI.Placement;
using SkiaSharp;

namespace Mirevo.UI;

/// <summary>
/// Dialogs below it open where the learner can read them, and everything behind the topmost is dimmed. That lasts from one
/// dialog to the next, so that steps do not flash.
/// </summary>
public sealed class DialogStage : BoxComponent
{
    /// <summary>Seconds in which another dialog may follow.</summary>
    private const float Patience = 0.2f;

    /// <summary>Seconds. Making the next dialog may take one long frame, which is no reason to hurry.</summary>
    private const float LongestFrame = 0.05f;

    private static readonly Surface _clear = new(SKColors.Empty, 0);

    private readonly List<DialogUI> _open = [];
    private Vector2 _size;
    private float _idleTime = Patience;
    private bool _isHidden;
    private Group _scrim = null!;
    private Background _shade = null!;

    /// <summary>The room is dim from the start, until the learner can choose something.</summary>
    public bool DimsAtLaunch { get; set; }

    /// <summary>Makes the object a canvas before the learner, with a stage on it.</summary>
    public static DialogStage AddTo(SceneObject item, int order)
    {
        var canvas = item.GetOrAdd<Canvas>();
        (canvas.Order, canvas.IsOnTop) = (order, true);
        item.GetOrAdd<PositionForUser>().FindsGaze = true;
        return canvas.AddChild<DialogStage>().Fill();
    }

    /// <summary>Finds an open dialog its place, anew whenever the window changes.</summary>
    internal void Place(DialogUI dialog)
    {
        _open.Remove(dialog);
        _open.Add(dialog);
        Object.FindInParents<PositionForUser>()?.SetPosition();
        Fit(dialog);
        Arrange(dialog);
    }

    protected override void Build()
    {
        _scrim = this.AddChild<Group>("Scrim").Fill();
        _scrim.Opacity = 0;
        _shade = _scrim.Object.Add<Background>();
        _shade.Surface = Surface.Scrim;
    }

    protected override void Update()
    {
        float delta = Math.Min(World.Clock.UnscaledDelta, LongestFrame);
        _open.RemoveAll(static dialog => !dialog.Exists() || !dialog.Visible);
        bool isResized = _size != Box.Size;
        _size = Box.Size;
        foreach (var dialog in _open)
        {
            if (Fit(dialog) || isResized) // Its buttons may come later.
                Arrange(dialog);
        }
        if (_open.Count > 0)
            PutScrimBehind(_open[^1].Object);
        // Developers scale the steps to nothing for screenshots.
        bool isSeen = _open.Exists(static dialog => dialog.Transform.Scale != Vector3.Zero);
        _isHidden = _open.Count > 0 && !isSeen;
        _idleTime = isSeen ? 0 : _idleTime + delta;
        _scrim.LetsPressesThrough = _open.Count == 0;
        float way = delta / Motion.Veil;
        float opacity = Math.Clamp(_scrim.Opacity + (Dims() ? way : -way), 0, 1);
        if (opacity != _scrim.Opacity)
            _scrim.Opacity = opacity;
    }

    /// <summary>Below the faces of people in view, or else in the middle.</summary>
    private void Arrange(DialogUI dialog)
    {
        bool showsFaces = World.Scenes.FindAll<Skeleton>().Exists(ShowsFace);
        bool fitsBelow = dialog.Box.Size.Y <= Box.Size.Y / 2 - Metrics.MarginY && dialog.RoomView != RoomView.Veiled;
        dialog.Pin(Anchor.Centre);
        dialog.Box.Pivot = new Vector2(0.5f, showsFaces && fitsBelow ? 1 : 0.5f);
        _shade.Surface = dialog.RoomView switch
        {
            RoomView.Dimmed when !showsFaces || fitsBelow => Surface.Scrim,
            RoomView.Open when showsFaces && fitsBelow => _clear,
            _ => Surface.Veil, // Half a face looks like a mistake.
        };
    }

    private bool Dims()
    {
        // In the room it would be a dark pane around the dialog; and a dialog in front has a scrim of its own.
        if (_isHidden || Box.Canvas is not { IsInRoom: false } || _open is [.., { IsCovered: true }])
            return false;
        return _idleTime < Patience || (DimsAtLaunch && AppSettings.AppIsLaunching);
    }

    private static bool ShowsFace(Skeleton person)
    {
        if (Camera.Main is not { } camera || person.Find("Head") is not { } head)
            return false;
        var place = camera.ToScreen(head.Position);
        var (width, height) = camera.PixelSize;
        return place.Z > 0 && place.X > 0 && place.X < width && place.Y > 0 && place.Y < height;
    }

    /// <summary>What is too high for the screen scrolls.</summary>
    /// <returns>Whether the dialog has another height now.</returns>
    private bool Fit(DialogUI dialog)
    {
        if (dialog.ScrollView is not { } view)
            return false;
        float others = dialog.Box.Size.Y - view.Box.Size.Y;
        float height = Math.Min(view.Content.Box.Size.Y, Box.Size.Y - 2 * Metrics.MarginY - others);
        if (Math.Abs(height - view.Box.Size.Y) < 0.1f)
            return false;
        view.Box.Height = height;
        return true;
    }

    private void PutScrimBehind(SceneObject top)
    {
        while (top.Parent != Object)
            top = top.Parent!;
        int place = top.SiblingIndex;
        int now = _scrim.Object.SiblingIndex;
        if (now != place - 1)
            _scrim.Object.SiblingIndex = now < place ? place - 1 : place;
    }
}
