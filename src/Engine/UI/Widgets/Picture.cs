using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>How a picture meets a box of other proportions.</summary>
public enum PictureFit
{
    /// <summary>Shows whole, with room beside or above it.</summary>
    Whole,

    /// <summary>Fills the box; what is too much is cut off, evenly unless <see cref="Picture.CutAbove"/> says otherwise.</summary>
    Cover,

    Stretch,
}

/// <summary>Shows a picture, cut or fitted to its box.</summary>
public sealed class Picture : Graphic
{
    private SKImage? _image;
    private SKImage? _owned;
    private SKColor _tint = SKColors.White;
    private PictureFit _fit;
    private float _cutAbove = 0.5f;
    private float _filled = 1;
    private float _radius;
    private bool _roundsTopOnly;

    /// <summary>The picture does not dispose of what is set here: others may show the same.</summary>
    public SKImage? Image
    {
        get => _image;
        set
        {
            Change(ref _image, value);
            MarkResized();
            if (_owned != value)
                FreeOwned();
        }
    }

    /// <summary>White leaves the colours as they are.</summary>
    public SKColor Tint { get => _tint; set => Change(ref _tint, value); }

    public PictureFit Fit { get => _fit; set => Change(ref _fit, value); }

    /// <summary>Which share of what is too high is cut off at the top, 0 to 1. Less keeps heads in pictures of people.</summary>
    public float CutAbove { get => _cutAbove; set => Change(ref _cutAbove, value); }

    /// <summary>The share that shows, 0 to 1, from where reading starts.</summary>
    public float Filled { get => _filled; set => Change(ref _filled, value); }

    /// <summary>Of the corners.</summary>
    public float Radius { get => _radius; set => Change(ref _radius, value); }

    /// <summary>For a picture at the head of a card.</summary>
    public bool RoundsTopOnly { get => _roundsTopOnly; set => Change(ref _roundsTopOnly, value); }

    public override float ContentWidth => Image?.Width ?? 0;

    public override float ContentHeight(float width) => Image is null ? 0 : width * Image.Height / Image.Width;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        if (Image is null)
            return;
        using var paint = new SKPaint { IsAntialias = true };
        if (Tint != SKColors.White)
            paint.ColorFilter = SKColorFilter.CreateBlendMode(Tint, SKBlendMode.Modulate);
        var place = Place(bounds);
        ClipTo(canvas, SKRect.Intersect(place, bounds));
        canvas.DrawImage(Image, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
    }

    /// <summary>Shows an image that was loaded for this picture alone, which frees it after use.</summary>
    public void ShowOwn(SKImage? image)
    {
        Image = image;
        _owned = image;
    }

    protected override void OnDestroy() => FreeOwned();

    private void FreeOwned()
    {
        _owned?.Dispose();
        _owned = null;
    }

    private SKRect Place(SKRect bounds) => Fit switch
    {
        PictureFit.Whole => bounds.AspectFit(new SKSize(Image!.Width, Image.Height)),
        PictureFit.Cover => Cover(bounds),
        _ => bounds,
    };

    private SKRect Cover(SKRect bounds)
    {
        var place = bounds.AspectFill(new SKSize(Image!.Width, Image.Height));
        place.Offset(0, (place.Height - bounds.Height) * (0.5f - CutAbove));
        return place;
    }

    private void ClipTo(SKCanvas canvas, SKRect visible)
    {
        if (Radius > 0)
        {
            using var shape = new SKRoundRect(visible with { Bottom = visible.Bottom + (RoundsTopOnly ? Radius : 0) }, Radius);
            canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        }
        float width = visible.Width * Filled;
        float left = Box.IsRightToLeft ? visible.Right - width : visible.Left;
        canvas.ClipRect(SKRect.Create(left, visible.Top, width, visible.Height));
    }
}
