/*
 * Puts a web address between two localised texts and has SystemUIManager show the result as a
 * popup, either for the stored WebsiteLink or for an address given to Show.
 */
namespace Mirevo.UI;

/// <summary>Tells the learner a web address to open elsewhere.</summary>
public sealed class WebsitePopupLoader : Component
{
    private const string Terms = "dialog/websitePopup";

    public string WebsiteLink { get; set; } = "";

    public void LoadWebsitePopup() => Show(WebsiteLink);

    /// <param name="onHide">Called once the popup is closed.</param>
    public static void Show(string websiteLink, Action<int>? onHide = null)
    {
        // No space is added around the address, so any gap has to come from the two terms.
        string message = Localisation.GetText($"{Terms}/descriptionBeforeUrl")
            + websiteLink
            + Localisation.GetText($"{Terms}/descriptionAfterUrl");
        SystemUIManager.Show(SystemUIManager.UIType.FitText, new PopupOptions(
            Localisation.GetText($"{Terms}/title"),
            message,
            Localisation.GetText($"{Terms}/descriptionCloseButton")), callback: onHide);
    }
}
