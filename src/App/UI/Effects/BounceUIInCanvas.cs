namespace Mirevo.UI.Effects;

/// <summary>Moves something of a panel to and fro between two corners.</summary>
public sealed class BounceUIInCanvas : BoxComponent
{
    private Vector2 _position;
    private Vector2 _direction = Vector2.One;

    /// <summary>The lower corner, in reference pixels from its own place, y up.</summary>
    public Vector2 TopLeftBound { get; init; }

    /// <summary>The upper corner.</summary>
    public Vector2 BottomRightBound { get; init; }

    /// <summary>Without one, its own box.</summary>
    public Box? Target { get; init; }

    /// <summary>Reference pixels in a second.</summary>
    public float Speed { get; init; }

    protected override void OnStart()
    {
        var way = BottomRightBound - TopLeftBound;
        _position = TopLeftBound + way * new Vector2(Random.Shared.NextSingle(), Random.Shared.NextSingle());
    }

    protected override void Update()
    {
        _position += _direction * (World.Clock.Delta * Speed);
        var (low, high) = (Vector2.Min(TopLeftBound, BottomRightBound), Vector2.Max(TopLeftBound, BottomRightBound));
        _direction = new Vector2(Turn(_position.X, low.X, high.X, _direction.X), Turn(_position.Y, low.Y, high.Y, _direction.Y));
        _position = Vector2.Clamp(_position, low, high);
        (Target ?? Box).Position = _position;
    }

    private static float Turn(float place, float low, float high, float direction) => place >= high ? -1 : place <= low ? 1 : direction;
}
