using SkiaSharp;

namespace Mirevo.Engine.UI.Theme;

public enum ControlState
{
    Normal,
    Hover,
    Pressed,
    Disabled,
}

/// <summary>How a control looks in one state; the ink colours its text and icons.</summary>
public sealed record ControlLook(Surface Surface, SKColor Ink);

/// <summary>How one kind of control looks in each state. Focus adds a ring around the surface.</summary>
public sealed record ControlStyle(ControlLook Normal, ControlLook Hover, ControlLook Pressed, ControlLook Disabled)
{
    private const float SwitchLine = 1.5f;

    /// <summary>The one thing to do; a panel has one at most.</summary>
    public static ControlStyle Primary { get; } = new(
        Filled(Palette.Accent), Filled(Palette.AccentHover), Filled(Palette.AccentPressed), Resting(Radius.Control));

    public static ControlStyle Secondary { get; } = Pressable(Radius.Control);

    /// <summary>A word to press, without ground at rest.</summary>
    public static ControlStyle Quiet { get; } = new(
        new(new Surface(SKColors.Empty, Radius.Control), Palette.Accent),
        new(new Surface(Palette.Card, Radius.Control), Palette.AccentHover),
        new(new Surface(Palette.CardPressed, Radius.Control), Palette.AccentPressed),
        new(new Surface(SKColors.Empty, Radius.Control), Palette.DisabledText));

    /// <summary>An icon on a strip, in a corner or beside pages, without ground at rest.</summary>
    public static ControlStyle Bare { get; } = Quiet with
    {
        Normal = new(new Surface(SKColors.Empty, Radius.Control), Palette.Text),
        Hover = new(new Surface(Palette.Card, Radius.Control), Palette.Text),
        Pressed = new(new Surface(Palette.CardPressed, Radius.Control), Palette.Text),
    };

    /// <summary>Deletes something.</summary>
    public static ControlStyle Danger { get; } = new(
        Filled(Palette.Negative), Filled(Palette.NegativeHover), Filled(Palette.NegativePressed),
        Resting(Radius.Control));

    /// <summary>Cards, answers and buttons with only an icon.</summary>
    public static ControlStyle Card { get; } = Pressable(Radius.Card);

    /// <summary>Something to say to the people behind it.</summary>
    public static ControlStyle Answer { get; } = Card with { Normal = new(Surface.Strip, Palette.Text) };

    /// <summary>The card that the learner chose.</summary>
    public static ControlStyle CardChosen { get; } = Card with
    {
        Normal = new(new Surface(Palette.AccentSoft, Radius.Card, Palette.Accent, 2), Palette.Text),
        Hover = new(new Surface(Palette.CardHover, Radius.Card, Palette.Accent, 2), Palette.Text),
        Pressed = new(new Surface(Palette.CardPressed, Radius.Card, Palette.Accent, 2), Palette.Text),
    };

    /// <summary>One of the tabs on a bar, or a row of a menu.</summary>
    public static ControlStyle Tab { get; } = new(
        new(new Surface(SKColors.Empty, Radius.Control), Palette.TextSoft),
        new(new Surface(Palette.CardPressed, Radius.Control), Palette.Text),
        new(new Surface(Palette.CardPressed, Radius.Control), Palette.Text),
        new(new Surface(SKColors.Empty, Radius.Control), Palette.DisabledText));

    public static ControlStyle TabChosen { get; } = Tab with
    {
        Normal = new(new Surface(Palette.CardHover, Radius.Control), Palette.Text),
        Hover = new(new Surface(Palette.CardHover, Radius.Control), Palette.Text),
    };

    public static ControlStyle MenuRow { get; } = Tab with
    {
        Normal = new(new Surface(SKColors.Empty, Radius.Control), Palette.Text),
        Hover = new(new Surface(Palette.CardHover, Radius.Control), Palette.Text),
    };

    /// <summary>Reaches from side to side between hairlines.</summary>
    public static ControlStyle TableRow { get; } = new(
        new(new Surface(SKColors.Empty, 0), Palette.Text),
        new(new Surface(Palette.Card, 0), Palette.Text),
        new(new Surface(Palette.CardPressed, 0), Palette.Text),
        new(new Surface(SKColors.Empty, 0), Palette.DisabledText));

    /// <summary>Text fields and dropdowns.</summary>
    public static ControlStyle Field { get; } = Outlined(Radius.Control, lineWidth: 1, Palette.Text);

    /// <summary>The field that is typed into.</summary>
    public static Surface FieldFocused { get; } = new(Palette.Inset, Radius.Control, Palette.Accent, 2);

    public static Surface FieldWrong { get; } = new(Palette.Inset, Radius.Control, Palette.Negative, 2);

    /// <summary>The ink colours the knob.</summary>
    public static ControlStyle Toggle { get; } = Outlined(Radius.Pill, SwitchLine, Palette.TextSoft);

    public static ControlStyle ToggleOn { get; } = On(Radius.Pill, Palette.Ink);

    public static ControlStyle CheckBox { get; } = Outlined(Radius.Tight, SwitchLine, Palette.TextSoft) with
    {
        Disabled = new(
            new Surface(Palette.DisabledFill, Radius.Tight, Palette.DisabledText, SwitchLine), Palette.DisabledText),
    };

    /// <summary>The ink colours the tick.</summary>
    public static ControlStyle CheckBoxOn { get; } = On(Radius.Tight, Palette.TextOnLight) with
    {
        Disabled = CheckBox.Disabled,
    };

    /// <summary>Whether it is the one thing to do, maybe with a look of its own in some states.</summary>
    public bool StandsOut => Normal == Primary.Normal;

    public ControlLook this[ControlState state] => state switch
    {
        ControlState.Hover => Hover,
        ControlState.Pressed => Pressed,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };

    private static ControlLook Filled(SKColor fill) => new(new Surface(fill, Radius.Control), Palette.TextOnLight);

    private static ControlLook Resting(float radius) =>
        new(new Surface(Palette.DisabledFill, radius), Palette.DisabledText);

    private static ControlStyle Pressable(float radius) => new(
        new(new Surface(Palette.Card, radius, Palette.Line), Palette.Text),
        new(new Surface(Palette.CardHover, radius, Palette.Line), Palette.Text),
        new(new Surface(Palette.CardPressed, radius, Palette.Line), Palette.Text),
        Resting(radius));

    private static ControlStyle Outlined(float radius, float lineWidth, SKColor ink) => new(
        new(new Surface(Palette.Inset, radius, Palette.ControlLine, lineWidth), ink),
        new(new Surface(Palette.Inset, radius, Palette.TextSoft, lineWidth), ink),
        new(new Surface(Palette.CardPressed, radius, Palette.ControlLine, lineWidth), ink),
        Resting(radius));

    private static ControlStyle On(float radius, SKColor ink) => new(
        new(new Surface(Palette.Accent, radius), ink),
        new(new Surface(Palette.AccentHover, radius), ink),
        new(new Surface(Palette.AccentPressed, radius), ink),
        Resting(radius));
}
