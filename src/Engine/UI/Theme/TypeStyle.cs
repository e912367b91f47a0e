namespace Mirevo.Engine.UI.Theme;

/// <summary>How text is set. Sizes are reference pixels; <paramref name="Line"/> is from baseline to baseline.</summary>
public sealed record TypeStyle(float Size, float Line, bool Bold = false)
{
    /// <summary>Added between characters.</summary>
    public float Tracking { get; init; }

    /// <summary>One greeting or page title per screen.</summary>
    public static TypeStyle Display { get; } = new(28, 34, Bold: true) { Tracking = -0.3f };

    /// <summary>Titles of panels and dialogs.</summary>
    public static TypeStyle Title { get; } = new(20, 26, Bold: true) { Tracking = -0.1f };

    /// <summary>Titles of cards and sections.</summary>
    public static TypeStyle Heading { get; } = new(15, 20, Bold: true);

    public static TypeStyle Body { get; } = new(14, 21);

    /// <summary>Descriptions on cards.</summary>
    public static TypeStyle BodySmall { get; } = new(13, 19);

    /// <summary>Buttons.</summary>
    public static TypeStyle Label { get; } = new(14, 18, Bold: true);

    /// <summary>Tabs, compact buttons, states of units.</summary>
    public static TypeStyle LabelSmall { get; } = new(13, 18, Bold: true);

    /// <summary>Durations, hints, axes; nothing is smaller.</summary>
    public static TypeStyle Small { get; } = new(12, 16);

    /// <summary>Grades, chips, names over captions, key hints.</summary>
    public static TypeStyle Tag { get; } = new(12, 16, Bold: true);

    /// <summary>Timers and results.</summary>
    public static TypeStyle Number { get; } = new(32, 36, Bold: true);

    /// <summary>Speech of the people in the room.</summary>
    public static TypeStyle Caption { get; } = new(18, 26);

    /// <summary>The same style at another size, its lines growing along.</summary>
    public TypeStyle At(float size) => this with { Size = size, Line = Line * size / Size };
}
