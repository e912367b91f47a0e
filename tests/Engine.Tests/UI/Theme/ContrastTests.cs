/*
 * Guards the theme's colours against combinations that are hard to read. Contrast compares two
 * colours by their Luminance; Over first works out what a translucent surface looks like in front
 * of a room. The tests go through surfaces, button states, grades and outlines, and name the
 * failing pair where a message is given.
 */
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.Tests.UI.Theme;

public sealed class ContrastTests
{
    /// <summary>
    /// The usual minimum of the WCAG for text of normal size; the 3 below is the one for shapes.
    /// </summary>
    private const double ReadableText = 4.5;
    private const double VisibleShape = 3;

    /// <summary>
    /// The two extremes: any other room colour gives a mixture between theirs.
    /// </summary>
    private static readonly SKColor[] _rooms = [SKColors.White, SKColors.Black];

    private static readonly SKColor[] _grounds =
    [
        Palette.Panel, Palette.PanelSolid, Palette.Strip, Palette.Veil, Palette.Card, Palette.CardHover,
        Palette.CardPressed, Palette.Inset, Palette.AccentSoft,
    ];

    [Fact]
    public void TextCanBeReadOnEverySurfaceInFrontOfAnyRoom()
    {
        foreach (var room in _rooms)
        {
            foreach (var ground in _grounds)
            {
                Assert.True(Contrast(Palette.Text, Over(ground, room)) >= ReadableText, $"text on {ground}");
                Assert.True(Contrast(Palette.TextSoft, Over(ground, room)) >= ReadableText, $"soft text on {ground}");
            }
        }
    }

    [Fact]
    public void WordsOnColouredButtonsCanBeReadInEveryState()
    {
        foreach (var style in (ControlStyle[])[ControlStyle.Primary, ControlStyle.Danger, ControlStyle.ToggleOn])
        {
            foreach (var look in (ControlLook[])[style.Normal, style.Hover, style.Pressed])
                Assert.True(Contrast(look.Ink, look.Surface.Fill) >= ReadableText, $"{look.Ink} on {look.Surface.Fill}");
        }
    }

    [Fact]
    public void GradesAndOutlinesStandOutOnPanelsAndCards()
    {
        foreach (var grade in Enum.GetValues<Grade>())
            Assert.True(Contrast(GradeBars.ColourOf(grade), Palette.CardHover) >= ReadableText, $"{grade}");
        foreach (var ground in (SKColor[])[Palette.PanelSolid, Palette.Inset])
            Assert.True(Contrast(Palette.ControlLine, ground) >= VisibleShape);
    }

    private static double Contrast(SKColor one, SKColor other)
    {
        var (light, dark) = (Luminance(one), Luminance(other));
        // Max and Min make the order of the arguments irrelevant. White and black give 1.05 / 0.05
        // = 21, equal colours give 1.
        return (Math.Max(light, dark) + 0.05) / (Math.Min(light, dark) + 0.05);
    }

    private static SKColor Over(SKColor ground, SKColor room)
    {
        return new SKColor(Mix(ground.Red, room.Red), Mix(ground.Green, room.Green), Mix(ground.Blue, room.Blue));

        // Multiplies before dividing, since this is whole-number arithmetic and Alpha / 255 alone
        // would be 0 below full alpha. Front 200 on back 0 with alpha 128 gives 25600 / 255 = 100.
        // The result lies between both values, so the cast cannot overflow.
        byte Mix(byte front, byte back) => (byte)(back + (front - back) * ground.Alpha / 255);
    }

    private static double Luminance(SKColor colour)
    {
        // The weights add up to 1, so white has luminance 1 and black 0.
        return 0.2126 * Linear(colour.Red) + 0.7152 * Linear(colour.Green) + 0.0722 * Linear(colour.Blue);

        static double Linear(byte channel)
        {
            double share = channel / 255.0;
            // Undoes the sRGB curve, because light adds up linearly and channel values do not;
            // very dark values follow a straight line instead of the power.
            return share <= 0.04045 ? share / 12.92 : Math.Pow((share + 0.055) / 1.055, 2.4);
        }
    }
}
