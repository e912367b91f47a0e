using SkiaSharp;

namespace Mirevo.Engine.UI.Theme;

/// <summary>Every colour of the interface, named for what it says.</summary>
public static class Palette
{
    /// <summary>Darkest tone: knobs on light fills, the gap inside focus rings, shadows.</summary>
    public static SKColor Ink { get; } = SKColor.Parse("#06151C");

    /// <summary>Panels that float over the room.</summary>
    public static SKColor Panel { get; } = SKColor.Parse("#0D222B").Fade(0.96f);

    /// <summary>Panels standing inside the room, tooltips, menus that drop down.</summary>
    public static SKColor PanelSolid { get; } = SKColor.Parse("#0D222B");

    /// <summary>Small things over people: captions, control strips, notifications.</summary>
    public static SKColor Strip { get; } = SKColor.Parse("#0D222B").Fade(0.93f);

    /// <summary>Covers the whole room under a page; text may stand on it.</summary>
    public static SKColor Veil { get; } = SKColor.Parse("#06151C").Fade(0.93f);

    /// <summary>Dims the room under a dialog; no text on it.</summary>
    public static SKColor Scrim { get; } = SKColor.Parse("#06151C").Fade(0.56f);

    /// <summary>Anything to press on a panel.</summary>
    public static SKColor Card { get; } = SKColor.Parse("#17323D");

    public static SKColor CardHover { get; } = SKColor.Parse("#204150");

    public static SKColor CardPressed { get; } = SKColor.Parse("#122934");

    /// <summary>Anything to fill in or to read data from.</summary>
    public static SKColor Inset { get; } = SKColor.Parse("#081920");

    /// <summary>The part not yet filled of sliders, progress, rings, level meters and grades.</summary>
    public static SKColor Track { get; } = SKColor.Parse("#365563");

    /// <summary>Hairlines: panel edges, dividers, table rows.</summary>
    public static SKColor Line { get; } = SKColor.Parse("#FFFFFF").Fade(0.10f);

    /// <summary>Outline of fields and switched-off toggles.</summary>
    public static SKColor ControlLine { get; } = SKColor.Parse("#7C99A4");

    public static SKColor Text { get; } = SKColor.Parse("#F1F6F7");

    /// <summary>What may be skipped: supporting text, inactive tabs, icons at rest.</summary>
    public static SKColor TextSoft { get; } = SKColor.Parse("#B4C7CE");

    /// <summary>Text and icons on accent, grades, negative and live.</summary>
    public static SKColor TextOnLight { get; } = SKColor.Parse("#06222B");

    /// <summary>The learner: their next step, their choice, their voice, their progress.</summary>
    public static SKColor Accent { get; } = SKColor.Parse("#7CD4E4");

    public static SKColor AccentHover { get; } = SKColor.Parse("#A0E3EF");

    public static SKColor AccentPressed { get; } = SKColor.Parse("#5CBBCC");

    /// <summary>Ground of what is chosen.</summary>
    public static SKColor AccentSoft { get; } = SKColor.Parse("#1C4450");

    /// <summary>Done, excellent, connected.</summary>
    public static SKColor Positive { get; } = SKColor.Parse("#7BDCA6");

    /// <summary>The middle grade.</summary>
    public static SKColor Good { get; } = SKColor.Parse("#C3DC84");

    /// <summary>Needs practice, filler words, attention.</summary>
    public static SKColor Warning { get; } = SKColor.Parse("#F4CB6C");

    /// <summary>Errors and deleting, never a weak result.</summary>
    public static SKColor Negative { get; } = SKColor.Parse("#FF9F92");

    public static SKColor NegativeHover { get; } = SKColor.Parse("#FFB8AE");

    public static SKColor NegativePressed { get; } = SKColor.Parse("#E98779");

    /// <summary>Only while the microphone or camera records.</summary>
    public static SKColor Live { get; } = SKColor.Parse("#FF7566");

    /// <summary>Signs of what a part of a unit is about: thinking, talking or watching.</summary>
    public static SKColor Thinking { get; } = SKColor.Parse("#D9C7F2");

    public static SKColor Talking { get; } = SKColor.Parse("#F0C3A0");

    public static SKColor Watching { get; } = SKColor.Parse("#BFD9A8");

    public static SKColor DisabledFill { get; } = SKColor.Parse("#1B333D");

    public static SKColor DisabledText { get; } = SKColor.Parse("#7D949D");

    public static SKColor Focus { get; } = SKColors.White;

    /// <summary>For materials in the room.</summary>
    public static Vector4 ToVector(this SKColor colour) => new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha) / 255;

    /// <summary>The colour at a part of its strength, 0 to 1.</summary>
    public static SKColor Fade(this SKColor colour, float alpha) =>
        colour.WithAlpha((byte)MathF.Round(colour.Alpha * alpha));
}
