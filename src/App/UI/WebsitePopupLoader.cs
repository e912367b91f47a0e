using Mirevo.Engine.Scenes;

namespace Mirevo.UI;

/// <summary>Tells the learner a web address to open elsewhere.</summary>
public sealed class WebsitePopupLoader : Component
{
    private const string Terms = "dialog/websitePopup";

    public string WebsiteLink { get; set; } = "";

    public void LoadWebsitePopup()
    {
        string message = Localisation.GetText($"{Terms}/descriptionBeforeUrl")
            + WebsiteLink
            + Localisation.GetText($"{Terms}/descriptionAfterUrl");
        SystemUIManager.Show(SystemUIManager.UIType.FitText, new PopupOptions(
            Localisation.GetText($"{Terms}/title"),
            message,
            Localisation.GetText($"{Terms}/descriptionCloseButton")));
    }
}
