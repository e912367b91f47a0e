namespace Mirevo.Engine.UI.Theme;

/// <summary>Times in seconds and ways in reference pixels of what moves. With reduced motion only alpha changes.</summary>
public static class Motion
{
    public const float Press = 0.08f;
    public const float Hover = 0.12f;

    /// <summary>Panels fade in while rising by <see cref="AppearRise"/>, and fade out where they are.</summary>
    public const float Appear = 0.22f;
    public const float AppearRise = 12;
    public const float Leave = 0.12f;

    /// <summary>A new page slides in from the end of the reading direction; the old one fades.</summary>
    public const float Page = 0.26f;
    public const float PageSlide = 24;

    /// <summary>Veil and scrim fade on their own and never move.</summary>
    public const float Veil = 0.3f;

    /// <summary>Between the cards of a page, six at most.</summary>
    public const float Stagger = 0.04f;
    public const float Notification = 4;
    public const float TooltipDelay = 0.5f;
}
