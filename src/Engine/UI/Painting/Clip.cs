using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>What a mask leaves to see.</summary>
internal readonly record struct Clip(SKRect Area, float Radius)
{
    public static Clip None { get; } = new(new SKRect(-1e6f, -1e6f, 1e6f, 1e6f), 0);

    /// <summary>Both masks together. Of two, the inner one keeps its round corners.</summary>
    public Clip Within(Clip outer) => new(Area.CutTo(outer.Area), Radius);

    /// <summary>None for bounds that are not cut, so that moving them about inside changes nothing.</summary>
    public Clip Over(SKRect bounds)
    {
        // A round corner touches no more than this of its corner's square.
        float corner = Radius * 0.3f;
        return SKRect.Inflate(Area, -corner, -corner).Contains(bounds) ? None : this;
    }

    public void Apply(SKCanvas canvas)
    {
        if (this == None)
            return;
        if (Radius == 0)
        {
            canvas.ClipRect(Area);
            return;
        }
        using var shape = new SKRoundRect(Area, Radius);
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
    }
}
