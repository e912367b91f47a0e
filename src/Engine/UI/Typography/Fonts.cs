using System.Collections.Concurrent;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;
using Topten.RichTextKit;

namespace Mirevo.Engine.UI.Typography;

/// <summary>
/// Finds the font for each character: our own for Latin, Greek, Cyrillic, Arabic, Chinese and icons, then the
/// system's. All threads share it, because the text library keeps one for the process.
/// </summary>
internal sealed class Fonts : FontMapper, ICharacterMatcher
{
    private static readonly Lazy<Fonts> _shared = new(static () => new Fonts());

    private const string Latin = "NotoSans";
    private const string Arabic = "NotoSansArabic";

    private readonly Face[] _faces = [new(Latin), new(Arabic), new("NotoSansSC")];
    private readonly SKFont _icons = new(Icons.Typeface);
    private readonly ConcurrentDictionary<int, SKTypeface?> _system = [];

    private Fonts()
    {
        FontFallback.CharacterMatcher = this;
        var latin = _faces[0].Regular;
        MiddleAboveBaseline = -(latin.Metrics.Ascent + latin.Metrics.Descent) / 2 / latin.Size;
    }

    public static Fonts Shared => _shared.Value;

    /// <summary>
    /// How far the middle of a line lies above its baseline, for a size of 1. It is the same for all scripts, so that a
    /// foreign word does not move its line.
    /// </summary>
    public float MiddleAboveBaseline { get; }

    /// <summary>The family to begin with; the Arabic one has the Latin letters too, so that few words change it.</summary>
    public static string FamilyFor(bool rightToLeft) => rightToLeft ? Arabic : Latin;

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        _faces[style.FontFamily == Arabic ? 1 : 0].Typeface(style.FontWeight);

    public SKTypeface? MatchCharacter(
        string familyName, int weight, int width, SKFontStyleSlant slant, string[]? bcp47, int character)
    {
        foreach (var face in _faces)
        {
            if (face.Regular.ContainsGlyph(character))
                return face.Typeface(weight);
        }
        return _icons.ContainsGlyph(character)
            ? _icons.Typeface
            : _system.GetOrAdd(character, static missing => SKFontManager.Default.MatchCharacter(missing));
    }

    /// <summary>One family; its bold font is made from the regular one where there is none.</summary>
    private sealed class Face(string name)
    {
        private readonly SKTypeface? _bold = Load($"{name}-Bold.ttf");

        public SKFont Regular { get; } =
            new(Load($"{name}-Regular.ttf") ?? throw new FileNotFoundException($"The font {name} is missing."));

        public SKTypeface Typeface(int weight) => weight > 400 && _bold is not null ? _bold : Regular.Typeface;

        private static SKTypeface? Load(string file) => SKTypeface.FromFile(ContentFolder.PathOf($"fonts/{file}"));
    }
}
