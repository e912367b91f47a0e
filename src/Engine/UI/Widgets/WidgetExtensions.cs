using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Adds widgets below others: a panel's code reads like the panel.</summary>
public static class WidgetExtensions
{
    /// <summary>Makes a child object with this component.</summary>
    /// <param name="name">Only needed where code looks the object up.</param>
    public static T AddChild<T>(this Component parent, string? name = null) where T : Component, new() =>
        new SceneObject(name ?? typeof(T).Name, parent.Object).Add<T>();

    /// <summary>A surface whose content stands in a column.</summary>
    public static Column AddPanel(this Component parent, Surface surface, Edges? padding = null, float spacing = Space.Tiny)
    {
        var column = parent.AddColumn(spacing, padding ?? Metrics.PanelPadding);
        column.Object.Add<Background>().Surface = surface;
        return column;
    }

    public static Column AddColumn(this Component parent, float spacing = 0, Edges padding = default)
    {
        var column = parent.AddChild<Column>();
        (column.Spacing, column.Padding) = (spacing, padding);
        return column;
    }

    public static Row AddRow(this Component parent, float spacing = 0, Align align = Align.Start)
    {
        var row = parent.AddChild<Row>();
        (row.Spacing, row.Align) = (spacing, align);
        return row;
    }

    public static Grid AddGrid(this Component parent, int columns, float spacing = 0)
    {
        var grid = parent.AddChild<Grid>();
        (grid.Columns, grid.Spacing) = (columns, spacing);
        return grid;
    }

    /// <param name="colour">Null is that of the control below, or else the usual one.</param>
    public static Text AddText(this Component parent, string value, TypeStyle? style = null, SKColor? colour = null)
    {
        var text = parent.AddChild<Text>();
        (text.Value, text.Style, text.Colour) = (value, style ?? TypeStyle.Body, colour);
        return text;
    }

    public static Icon AddIcon(this Component parent, string name, float size = Metrics.Icon, SKColor? colour = null)
    {
        var icon = parent.AddChild<Icon>().Sized(size, size);
        (icon.Name, icon.Colour) = (name, colour);
        return icon;
    }

    /// <summary>A button with a word, and an icon before it if that helps.</summary>
    public static Button AddButton(
        this Component parent, string text, Action whenClicked, ControlStyle? style = null, string? icon = null)
    {
        var button = parent.AddButton(style ?? ControlStyle.Secondary, whenClicked).Sized(height: Metrics.Button);
        var row = button.Object.Add<Row>();
        (row.Padding, row.Spacing, row.Align) = (new Edges(Metrics.ButtonPadding, 0), Space.Tiny, Align.Centre);
        if (icon is not null)
            button.AddIcon(icon);
        button.AddText(text, TypeStyle.Label);
        return button;
    }

    /// <summary>A button with only an icon.</summary>
    /// <param name="term">What it is called: its tooltip, and what speech control and screen readers know it by.</param>
    public static Button AddIconButton(
        this Component parent, string icon, string term, Action whenClicked, ControlStyle? style = null)
    {
        var button = parent.AddButton(style ?? ControlStyle.Card, whenClicked).Sized(Metrics.Button, Metrics.Button);
        button.AddIcon(icon).Pin(Anchor.Centre);
        button.Term = term;
        button.Object.Add<Tooltip>();
        return button;
    }

    /// <summary>A card with a text that may take several lines. What is added to it follows the text.</summary>
    /// <param name="description">Smaller, below the text.</param>
    public static Button AddTextCard(this Component parent, string text, Action whenClicked, string description = "")
    {
        var card = parent.AddButton(ControlStyle.Card, whenClicked);
        card.ChosenStyle = ControlStyle.CardChosen;
        var row = card.Object.Add<Row>();
        (row.Padding, row.Spacing) = (new Edges(Space.Normal, 10), Space.Tiny);
        var texts = card.AddColumn().Grow();
        texts.AddText(text);
        if (description.Length > 0)
            texts.AddText(description, TypeStyle.BodySmall, Palette.TextSoft);
        return card;
    }

    /// <summary>An empty button, to be filled by the caller.</summary>
    public static Button AddButton(this Component parent, ControlStyle style, Action whenClicked)
    {
        var button = parent.AddChild<Button>();
        button.Style = style;
        button.Clicked.Add(whenClicked);
        return button;
    }

    /// <summary>Pushes what follows to the end of the row or column.</summary>
    public static Box AddSpace(this Component parent) => parent.AddChild<Box>("Space").Grow();

    /// <summary>A hairline between rows.</summary>
    /// <param name="spacing">Left free above and below.</param>
    public static Divider AddDivider(this Component parent, float spacing = 0) =>
        parent.AddChild<Divider>().Sized(height: 1 + 2 * spacing);
}
