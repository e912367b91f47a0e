namespace Mirevo.Portraits;

/// <summary>What a picture shows: so many metres of height around a middle above the floor.</summary>
/// <param name="Width">Pixels, as on a screen of 2560 x 1440.</param>
internal readonly record struct Framing(int Width, int Height, float Metres, float Middle)
{
    /// <summary>The same for everybody, so that all layers and clothes lie on each other.</summary>
    public static Framing Figure { get; } = new(760, 1168, 2.06f, 0.96f);

    public static Framing Face(Sitter sitter) => new(560, 515, 0.47f, sitter.EyeHeight - 0.05f);

    /// <summary>From the collar to the hips.</summary>
    public static Framing Clothes(Sitter sitter) => new(492, 515, 1.02f, sitter.EyeHeight - 0.54f);
}
