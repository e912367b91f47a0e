using Mirevo.Engine;
using SkiaSharp;

namespace Mirevo.UI.Placement;

/// <summary>Moves what stands over everything else to an edge or a corner where it hides no text and no button, or the least of them.</summary>
public sealed class FreePlace : BoxComponent
{
    /// <summary>Seconds from one look to the next.</summary>
    private const double Rhythm = 0.4;

    private static readonly Anchor[] _places =
        [Anchor.TopLeft, Anchor.Top, Anchor.BottomLeft, Anchor.Bottom, Anchor.BottomRight, Anchor.TopRight];

    private readonly List<SKRect> _taken = [];
    private double _nextLook;

    /// <summary>Where it stands unless that is taken.</summary>
    public required Anchor Wanted { get; init; }

    /// <summary>No place is free, so it stands where it covers least.</summary>
    public Signal Crowded { get; } = new();

    protected override void OnEnable()
    {
        _nextLook = 0;
        this.Pin(Wanted, MarginOf(Wanted), Metrics.MarginY);
    }

    protected override void LateUpdate()
    {
        if (World.Clock.UnscaledTime < _nextLook || Box.Canvas is not { } canvas || IsUsed())
            return;
        _nextLook = World.Clock.UnscaledTime + Rhythm;
        FindTaken();
        var screen = canvas.Box.Size;
        var corner = -Box.FromCanvas(Vector2.Zero);
        float covered = FindCovered(SKRect.Create(corner.X, corner.Y, Box.Size.X, Box.Size.Y));
        if (covered == 0)
            return;
        var best = _places.Prepend(Wanted).MinBy(place => FindCovered(AreaAt(place, screen)));
        float left = FindCovered(AreaAt(best, screen));
        if (left < covered)
            this.Pin(best, MarginOf(best), Metrics.MarginY);
        if (left > 0)
            Crowded.Raise();
    }

    private static float MarginOf(Anchor place) => place is Anchor.Top or Anchor.Bottom ? 0 : Metrics.MarginX;

    /// <summary>All that can be seen, and all that could be pressed if nothing lay over it.</summary>
    private static bool Shows(SceneObject item)
    {
        for (var at = item; at is not null; at = at.Parent)
        {
            if (at.Find<Group>() is { IsRunning: true } group && (group.Opacity == 0 || !group.IsInteractable))
                return false;
        }
        return true;
    }

    private static SKRect AreaOf(Graphic part)
    {
        var corner = -part.Box.FromCanvas(Vector2.Zero);
        float width = part is Text { Align: Align.Start } text ? Math.Min(part.Box.Size.X, text.ContentWidth) : part.Box.Size.X;
        return SKRect.Create(corner.X, corner.Y, width, part.Box.Size.Y);
    }

    /// <summary>Nothing slips away from under the pointer.</summary>
    private bool IsUsed() => UserInterface.Of(World).Pointer.Under is { } under && Contains(under);

    private bool Contains(SceneObject? item)
    {
        while (item is not null && item != Object)
            item = item.Parent;
        return item is not null;
    }

    private void FindTaken()
    {
        _taken.Clear();
        foreach (var part in World.Scenes.FindAll<Graphic>())
        {
            // With a headset, the screens of steps and panels stand in the same place.
            if (part is Control or Text { Value.Length: > 0 }
                && part.Box.Canvas is { } canvas && (!canvas.IsInRoom || canvas.Object.Find<PositionForUser>() is not null)
                && !Contains(part.Object) && Shows(part.Object))
                _taken.Add(AreaOf(part));
        }
    }

    /// <returns>How much of what is needed would lie below, in square pixels.</returns>
    private float FindCovered(SKRect area) => _taken.Sum(one =>
    {
        var common = SKRect.Intersect(one, area);
        return common.Width * common.Height;
    });

    private SKRect AreaAt(Anchor place, Vector2 screen)
    {
        var free = screen - Box.Size;
        float x = place switch
        {
            Anchor.TopLeft or Anchor.BottomLeft => Metrics.MarginX,
            Anchor.TopRight or Anchor.BottomRight => free.X - Metrics.MarginX,
            _ => free.X / 2,
        };
        bool isAbove = place is Anchor.TopLeft or Anchor.Top or Anchor.TopRight;
        return SKRect.Create(x, isAbove ? Metrics.MarginY : free.Y - Metrics.MarginY, Box.Size.X, Box.Size.Y);
    }
}
