using Mirevo.Voice.Sounds;

namespace Mirevo.Accessibility;

/// <summary>Short remarks of the screen reader. Nobody else hears any.</summary>
public static class Announcements
{
    private const string AvatarTerms = "announcements/avatar/";

    public enum AnnouncementType
    {
        PopupAppear,
        PopupClose,
        SelectionButton,
        SelectionText,
        SelectionToggle,
        SelectionClickToContinue,
    }

    public static void PlayAnnouncement(AnnouncementType announcementType) => Say(TermOf(announcementType));

    /// <summary>Tells whom the learner has chosen to be.</summary>
    public static void PlayAvatarAnnouncement(string gender, string age, string race) =>
        Say([$"{AvatarTerms}selected", .. TermsOfAvatar(gender, age, race)]);

    /// <summary>At once, in place of what is being read.</summary>
    public static void Say(params string[] terms)
    {
        if (Keys.ScreenReader.Value)
            ScreenReaderManager.Instance?.Read([.. terms.Select(static term => Localisation.GetText(term))]);
    }

    /// <summary>How somebody looks, in words.</summary>
    public static string DescribeAvatar(string gender, string age, string race) =>
        string.Join(", ", TermsOfAvatar(gender, age, race).Select(static term => Localisation.GetText(term)));

    /// <summary>A screen in the room shows something else.</summary>
    public static void PlaySlideAnnouncement()
    {
        if (Keys.ScreenReader.Value)
            AudioController.Instance?.PlayUI(UISounds.SlideNotification);
    }

    internal static string TermOf(AnnouncementType type) => "announcements/" + type switch
    {
        AnnouncementType.PopupAppear => "popup/appeared",
        AnnouncementType.PopupClose => "popup/closed",
        AnnouncementType.SelectionButton => "selected/button",
        AnnouncementType.SelectionText => "selected/textField",
        AnnouncementType.SelectionToggle => "selected/toggle",
        _ => "selected/clickToContinue",
    };

    private static IEnumerable<string> TermsOfAvatar(string gender, string age, string race) =>
        [$"{AvatarTerms}gender/{gender}", $"{AvatarTerms}age/{age}", $"{AvatarTerms}race/{race}"];
}
