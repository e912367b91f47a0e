namespace Mirevo.Engine.UI;

/// <summary>Cuts everything below its box off at the edges.</summary>
public sealed class Mask : BoxComponent
{
    private float _radius;

    /// <summary>Of the corners.</summary>
    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            Box.Canvas?.MarkMoved();
        }
    }

    protected override void Build() => Box.Mask = this;

    protected override void OnEnable() => Box.Canvas?.MarkMoved();

    protected override void OnDisable() => Box.Canvas?.MarkMoved();
}
