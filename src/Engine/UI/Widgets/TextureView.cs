using Mirevo.Engine.Drawing;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Shows a texture as it is now, such as what a camera sees. It stretches to its box, and no mask cuts it.</summary>
public sealed class TextureView : Graphic
{
    private Texture? _texture;

    public Texture? Texture
    {
        get => _texture;
        set
        {
            _texture = value;
            Box.Canvas?.MarkMoved();
        }
    }

    public override PlainFill? Plain => Texture is null ? null : new PlainFill(SKColors.White, Texture);

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        // The graphics card does it.
    }

    protected override void Build()
    {
        base.Build();
        // Alone on its sheet.
        Object.Add<Group>();
    }
}
