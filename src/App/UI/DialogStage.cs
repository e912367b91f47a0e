using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;
using Mirevo.UI.Placement;

namespace Mirevo.UI;

/// <summary>Holds popups, and dims everything behind the topmost of them.</summary>
public sealed class DialogStage : BoxComponent
{
    private Group _scrim = null!;
    private Background _shade = null!;

    /// <summary>Makes the object a canvas before the learner, with a stage on it.</summary>
    public static DialogStage AddTo(SceneObject item, int order)
    {
        var canvas = item.GetOrAdd<Canvas>();
        (canvas.Order, canvas.IsOnTop) = (order, true);
        item.GetOrAdd<PositionForUser>();
        return canvas.AddChild<DialogStage>().Fill();
    }

    /// <summary>Shows a filled dialog: below the faces of people in view, or else in the middle.</summary>
    public void Open(DialogUI dialog)
    {
        Object.Parent!.Get<PositionForUser>().SetPosition();
        dialog.Show();
        Fit(dialog);
        bool showsFaces = World.Scenes.FindAll<Skeleton>().Exists(ShowsFace);
        bool fitsBelow = dialog.Box.Size.Y <= Box.Size.Y / 2 - Metrics.MarginY;
        dialog.Pin(Anchor.Centre);
        dialog.Box.Pivot = new Vector2(0.5f, showsFaces && fitsBelow ? 1 : 0.5f);
        // Half a face looks like a mistake.
        _shade.Surface = showsFaces && !fitsBelow ? Surface.Veil : Surface.Scrim;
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
        var top = FindTop();
        if (top is not null)
            PutScrimBehind(top);
        _scrim.LetsPressesThrough = top is null;
        float way = World.Clock.UnscaledDelta / Motion.Veil;
        // In the room it would be a dark pane around the dialog.
        bool dims = top is not null && Box.Canvas is { IsInRoom: false };
        float opacity = Math.Clamp(_scrim.Opacity + (dims ? way : -way), 0, 1);
        if (opacity != _scrim.Opacity)
            _scrim.Opacity = opacity;
    }

    private static bool ShowsFace(Skeleton person)
    {
        if (Camera.Main is not { } camera || person.Find("Head") is not { } head)
            return false;
        var place = camera.ToScreen(head.Position);
        var (width, height) = camera.PixelSize;
        return place.Z > 0 && place.X > 0 && place.X < width && place.Y > 0 && place.Y < height;
    }

    /// <summary>A text that is too long for the screen scrolls.</summary>
    private void Fit(DialogUI dialog)
    {
        if (Scenegraph.Find(dialog.Object, "Description")?.FindInParents<ScrollView>() is not { } text)
            return;
        text.Box.Height = text.Content.Box.Size.Y;
        float excess = dialog.Box.Size.Y - (Box.Size.Y - 2 * Metrics.MarginY);
        text.Box.Height -= Math.Max(0, excess);
    }

    private SceneObject? FindTop()
    {
        for (int i = Object.Children.Count - 1; i >= 0; i--)
        {
            if (Object.Children[i].Find<PopupUI>() is { Visible: true } popup)
                return popup.Object;
        }
        return null;
    }

    private void PutScrimBehind(SceneObject top)
    {
        int place = top.SiblingIndex;
        int now = _scrim.Object.SiblingIndex;
        if (now != place - 1)
            _scrim.Object.SiblingIndex = now < place ? place - 1 : place;
    }
}
