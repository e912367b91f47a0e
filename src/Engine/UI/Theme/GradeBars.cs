using SkiaSharp;

namespace Mirevo.Engine.UI.Theme;

/// <summary>The three grades, always shown with word and bars, never by colour alone.</summary>
public enum Grade
{
    NotScored,
    NeedsPractice,
    Good,
    Excellent,
}

public static class GradeBars
{
    public const float Width = 3 * BarWidth + 2 * Gap;
    public const float Height = 5;

    private const float BarWidth = 9;
    private const float Gap = 2;

    /// <summary>The colour of the grade's word and bars.</summary>
    public static SKColor ColourOf(Grade grade) => grade switch
    {
        Grade.Excellent => Palette.Positive,
        Grade.Good => Palette.Good,
        Grade.NeedsPractice => Palette.Warning,
        _ => Palette.TextSoft,
    };

    /// <summary>Three bars, of which as many shine as the grade is worth.</summary>
    public static void Paint(SKCanvas canvas, SKPoint corner, Grade grade, bool rightToLeft = false)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (int i = 0; i < 3; i++)
        {
            int place = rightToLeft ? 2 - i : i;
            paint.Color = i < (int)grade ? ColourOf(grade) : Palette.Track;
            float left = corner.X + place * (BarWidth + Gap);
            canvas.DrawRoundRect(left, corner.Y, BarWidth, Height, 2, 2, paint);
        }
    }
}
