/*
 * Gives callers constants for the interface's sounds, which convert implicitly to a SoundID.
 * SoundsCheck compares the collected values with the names in the bank and reports those without
 * an entry. A new public constant joins that check by itself.
 */
using System.Reflection;

namespace Mirevo.Voice.Sounds;

/// <summary>The names of the interface's sounds in the application's bank.</summary>
public static class UISounds
{
    public const string Click = "click";
    public const string Appear = "appear";
    /// <summary>
    /// Shares its value with Appear and Move, so the three address the same sound.
    /// </summary>
    public const string Disappear = "appear";
    public const string Positive = "positive";
    public const string Negative = "negative";
    /// <summary>
    /// The check compares exactly, case and spelling included, so a value and its bank entry must
    /// change together.
    /// </summary>
    public const string AchievementMinor = "acheivementMinor";
    public const string AchievementMajor = "acheivementMajor";
    public const string Transition = "transition";
    public const string Transport = "transport";
    public const string Reveal = "reveal";
    public const string Rewind = "rewind";
    public const string MenuBackgroundLoop = "menuBG";
    public const string Move = "appear";
    public const string Notification = "notification";
    public const string Beep = "beep";
    public const string Mirevo = "mirevo";
    public const string Checkpoint = "checkpoint";
    public const string CorrectObservation = "goodObservation";
    public const string IncorrectObservation = "badObservation";
    public const string Faster = "faster";
    public const string Slower = "slower";
    public const string TextMessage = "textMessage";
    public const string SlideNotification = "slideNotification";
    public const string CompleteModule = "completeModule";

    /// <summary>
    /// IsLiteral admits constants but not static readonly fields; Distinct turns the three "appear"
    /// into one entry.
    /// </summary>
    public static IReadOnlyList<string> All { get; } =
    [
        .. typeof(UISounds).GetFields(BindingFlags.Public | BindingFlags.Static)
            .Where(static field => field.IsLiteral)
            .Select(static field => (string)field.GetRawConstantValue()!)
            .Distinct(),
    ];
}
