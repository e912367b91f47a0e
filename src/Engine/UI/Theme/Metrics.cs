namespace Mirevo.Engine.UI.Theme;

/// <summary>Lengths in reference pixels of a 1024 x 576 screen.</summary>
public static class Metrics
{
    public const float ScreenWidth = 1024;
    public const float ScreenHeight = 576;

    /// <summary>From the screen's sides; 12 columns of 64 with gaps of 16 stand between.</summary>
    public const float MarginX = 40;
    public const float MarginY = 24;
    public const float Column = 64;
    public const float Gutter = 16;

    /// <summary>What can be pressed is at least this high and wide, even where its drawing is smaller.</summary>
    public const float MinimumTarget = 32;
    public const float Button = 40;
    public const float ButtonCompact = 32;
    public const float Field = 40;
    public const float Tab = 32;
    public const float TabBar = 40;
    public const float Row = 36;
    public const float SettingRow = 56;
    public const float Strip = 48;

    public const float ButtonPadding = 20;
    public const float FieldPadding = 12;
    public const float CardPadding = 16;
    public const float PanelPadding = 24;
    public const float StripPadding = 4;

    /// <summary>Width of the strip in a unit's upper corner, with pause, journal and menu. Each further button counts here, too.</summary>
    public const float UnitStrip = 3 * Button + 2 * StripPadding;

    public const float Track = 4;
    public const float ScrollBar = 6;

    public const float IconSmall = 16;
    public const float Icon = 20;
    public const float IconLarge = 24;
    public const float IconFeature = 40;
}

/// <summary>All distances between things come from here.</summary>
public static class Space
{
    public const float Hair = 4;
    public const float Tiny = 8;
    public const float Small = 12;
    public const float Normal = 16;
    public const float Wide = 20;
    public const float Large = 24;
    public const float Huge = 32;
    public const float Page = 40;
}

public static class Radius
{
    public const float Tight = 4;
    public const float Control = 8;
    public const float Card = 12;
    public const float Panel = 16;

    /// <summary>Half circles at the ends, whatever the height.</summary>
    public const float Pill = 999;
}
