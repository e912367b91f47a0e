using SkiaSharp;

namespace Mirevo.UI;

/// <summary>Colours with a name, for what authors colour themselves. Panels take theirs from <see cref="Palette"/>.</summary>
public static class ColorSwatch
{
    public static SKColor Midnight { get; } = SKColor.Parse("#192E40");
    public static SKColor Fjord { get; } = SKColor.Parse("#3F5B73");
    public static SKColor GreyBlue { get; } = SKColor.Parse("#658DA6");
    public static SKColor NeonCarrot { get; } = SKColor.Parse("#FF9416");
    public static SKColor Mimolette { get; } = SKColor.Parse("#FFA758");
    public static SKColor HeavyMetal { get; } = SKColor.Parse("#2D2D2D");
    public static SKColor Gainsboro { get; } = SKColor.Parse("#DDDDDD");
    public static SKColor Moon { get; } = SKColor.Parse("#ECECEC");
    public static SKColor CandyRed { get; } = SKColor.Parse("#F20520");
    public static SKColor LeafyGreen { get; } = SKColor.Parse("#44C33C");
    public static SKColor White { get; } = SKColor.Parse("#FFFFFF");

    /// <param name="name">One of these, or a colour such as "#192E40".</param>
    public static SKColor? Find(string name) => typeof(ColorSwatch).GetProperty(name)?.GetValue(null) is SKColor known
        ? known
        : SKColor.TryParse(name, out var colour) ? colour : null;
}
