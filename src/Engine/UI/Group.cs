namespace Mirevo.Engine.UI;

/// <summary>
/// Fades and switches everything below its box as one. The group is painted on a sheet of its own, so moving, scaling
/// and fading it costs no painting. What lies directly on a canvas is painted like that without a group, too.
/// </summary>
public sealed class Group : BoxComponent
{
    private float _opacity = 1;

    public float Opacity
    {
        get => _opacity;
        set
        {
            _opacity = value;
            Box.Canvas?.MarkMoved();
        }
    }

    /// <summary>Off, controls below it are dead and swallow what is pressed on them.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Presses on anything below it go to what lies behind.</summary>
    public bool LetsPressesThrough { get; set; }

    protected override void Build() => Box.Group = this;

    protected override void OnEnable() => Box.Canvas?.MarkMoved();

    protected override void OnDisable() => Box.Canvas?.MarkMoved();
}
