using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Adds small things that say something in a word.</summary>
public static class LabelExtensions
{
    /// <summary>An icon with a word beside it, such as the state of a unit.</summary>
    public static Row AddLabel(
        this Component parent, string icon, string text, SKColor? colour = null, TypeStyle? style = null)
    {
        var row = parent.AddRow(Space.Hair + 2);
        row.AddIcon(icon, Metrics.IconSmall + 2, colour);
        row.AddText(text, style ?? TypeStyle.LabelSmall, colour);
        return row;
    }

    /// <summary>A few words about something, on a ground of their own.</summary>
    public static Row AddChip(this Component parent, string text, string? icon = null, bool isNew = false)
    {
        var chip = parent.AddRow(Space.Hair + 2).Sized(height: 22);
        chip.Padding = new Edges(Space.Tiny, 0);
        chip.Object.Add<Background>().Surface = isNew ? Surface.ChipAccent : Surface.Chip;
        var ink = isNew ? Palette.TextOnLight : Palette.TextSoft;
        if (icon is not null)
            chip.AddIcon(icon, 14, ink);
        chip.AddText(text, TypeStyle.Tag, ink);
        return chip;
    }

    /// <summary>The bars of a grade and its word.</summary>
    public static Row AddGrade(this Component parent, Grade grade, string word)
    {
        var row = parent.AddRow(Space.Tiny);
        row.AddChild<GradeMark>().Grade = grade;
        row.AddText(word, TypeStyle.Tag, GradeBars.ColourOf(grade));
        return row;
    }

    /// <summary>The key that chooses an answer, as on a keyboard.</summary>
    public static Text AddKeyHint(this Component parent, string key)
    {
        var ground = parent.AddChild<Background>("KeyHint").Sized(20, 20);
        ground.Surface = Surface.KeyHint;
        var hint = ground.Object.Add<Text>();
        (hint.Value, hint.Style, hint.Colour) = (key, TypeStyle.Tag, Palette.TextSoft);
        (hint.Align, hint.Across) = (Align.Centre, Align.Centre);
        return hint;
    }
}
