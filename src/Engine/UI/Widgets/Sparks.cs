/*
 * Throws a one-off burst of drawn circles around a box and removes itself when the last has faded.
 * FlyFrom adds a widget to the canvas, larger than the box by a margin, and OnCreate rolls every
 * spark's start and speed once. Update only advances the shared clock _time; Paint works out each
 * position afresh from it, so no spark is moved or stored between frames.
 */
using Mirevo.Engine.UI.Painting;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Sparks that fly up once from something that went well.</summary>
public sealed class Sparks : Graphic
{
    private const int Count = 40;

    /// <summary>Seconds in which they start, and for which each flies.</summary>
    private const float LatestStart = 0.3f;
    private const float Life = 1;

    /// <summary>How far they get around the place that they fly from.</summary>
    private const float Way = 110;

    /// <summary>Reference pixels and seconds.</summary>
    private const float Speed = 260;
    private const float Gravity = 340;

    private static readonly SKColor[] _colours = [Palette.Positive, Palette.Accent, Palette.Text];

    private readonly Spark[] _sparks = new Spark[Count];
    private float _time;

    /// <param name="From">Share of the width of the place.</param>
    private readonly record struct Spark(float From, float Start, Vector2 Velocity, float Radius);

    public static void FlyFrom(Box place)
    {
        if (UserInterface.Of(place.World).ReducesMotion)
            return;
        var canvas = place.Canvas!;
        var area = place.ToCanvas.Map(place.Area);
        area.Inflate(Way, Way);
        // Pin counts from the side where reading starts, so right to left the distance is taken
        // from the right edge.
        float start = canvas.Box.IsRightToLeft ? canvas.Box.Size.X - area.Right : area.Left;
        var sparks = canvas.AddChild<Sparks>().Sized(area.Width, area.Height).Pin(Anchor.TopLeft, start, area.Top);
        sparks.LetsPressesThrough = true;
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (int i = 0; i < Count; i++)
        {
            var spark = _sparks[i];
            float age = _time - spark.Start;
            // Not yet started, or burnt out.
            if (age is <= 0 or >= Life)
                continue;
            float x = Way + spark.From * (bounds.Width - 2 * Way) + spark.Velocity.X * age;
            // Y grows downwards: the negative velocity lifts the spark from the box's top edge,
            // and gravity pulls it back.
            float y = Way + spark.Velocity.Y * age + Gravity * age * age / 2;
            paint.Color = _colours[i % _colours.Length].Fade(1 - age / Life);
            canvas.DrawCircle(x, y, spark.Radius, paint);
        }
    }

    protected override void OnCreate()
    {
        for (int i = 0; i < Count; i++)
        {
            float sideways = Random.Shared.Between(-Speed / 4, Speed / 4);
            float up = Random.Shared.Between(Speed / 3, Speed);
            _sparks[i] = new Spark(Random.Shared.Between(0, 1), Random.Shared.Between(0, LatestStart), new Vector2(sideways, -up), Random.Shared.Between(1.5f, 4));
        }
    }

    protected override void Update()
    {
        _time += World.Clock.UnscaledDelta;
        // The latest spark starts by 0.3 and flies for 1, so after 1.3 seconds nothing is left to
        // draw.
        if (_time >= LatestStart + Life)
            Object.Destroy();
        else
            MarkChanged();
    }
}
