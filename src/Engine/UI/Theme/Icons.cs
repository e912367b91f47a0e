using Mirevo.Engine.Hosting;
using Newtonsoft.Json;
using SkiaSharp;

namespace Mirevo.Engine.UI.Theme;

/// <summary>The icons of the application's icon font, by the names in content/fonts/Icons.json.</summary>
public sealed class Icons
{
    private static readonly Lazy<Icons> _shared = new(static () => new Icons());

    private readonly SKTypeface _typeface = SKTypeface.FromFile(ContentFolder.PathOf("fonts/Icons.ttf"))
        ?? throw new FileNotFoundException("The icon font is missing or damaged.");
    private readonly Dictionary<string, string> _characters;

    private Icons()
    {
        string names = File.ReadAllText(ContentFolder.PathOf("fonts/Icons.json"));
        _characters = JsonConvert.DeserializeObject<Dictionary<string, string>>(names)!
            .ToDictionary(static icon => icon.Key, static icon => ((char)Convert.ToInt32(icon.Value, 16)).ToString());
    }

    public static SKTypeface Typeface => _shared.Value._typeface;

    /// <summary>The character that shows the icon in any text.</summary>
    public static string CharacterOf(string name) =>
        _shared.Value._characters.TryGetValue(name, out string? character)
            ? character
            : throw new ArgumentException($"There is no icon \"{name}\".");

    /// <summary>Paints the icon in the middle of the bounds, as high as they are.</summary>
    /// <param name="rightToLeft">Turns arrows round; other icons stay as they are.</param>
    public static void Paint(SKCanvas canvas, string name, SKRect bounds, SKColor colour, bool rightToLeft = false)
    {
        using var font = new SKFont(Typeface, bounds.Height) { Subpixel = true, Hinting = SKFontHinting.None };
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        canvas.Save();
        canvas.Translate(bounds.MidX, bounds.MidY);
        if (rightToLeft && IsArrow(name))
            canvas.Scale(-1, 1);
        var metrics = font.Metrics;
        float baseline = -(metrics.Ascent + metrics.Descent) / 2;
        canvas.DrawText(CharacterOf(name), 0, baseline, SKTextAlign.Center, font, paint);
        canvas.Restore();
    }

    private static bool IsArrow(string name) =>
        name.StartsWith("arrow_", StringComparison.Ordinal) || name.StartsWith("chevron_", StringComparison.Ordinal);
}
