using Mirevo.Backend.Client;
using Mirevo.Backend.Endpoints;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Profiles;
using Mirevo.UI;

namespace Mirevo.Documents;

/// <summary>Says how learners bring their own slides: on a web page, whose address can also come by e-mail.</summary>
public sealed class UploadDocumentDialog : DialogUI
{
    public const string LOCALISATION_PREFIX = "dialog/documentBrowser";

    private const float Width = 560;

    private Button _emailLink = null!;
    private string _terms = "";
    private string _description = "";
    private bool _isAsking;

    /// <param name="terms">Above the terms of its texts.</param>
    /// <param name="withEmail">The end of that of its description for those whose address is known.</param>
    /// <param name="withoutEmail">The same for others.</param>
    public static UploadDocumentDialog Make(
        Component parent, string terms = LOCALISATION_PREFIX, string withEmail = "description", string withoutEmail = "withoutEmail")
    {
        // Whoever enters a class gives theirs.
        bool hasAddress = UserProfileManager.Instance?.UserProfile.Type == UserProfile.UserType.Enrolled;
        var dialog = parent.AddDialog<UploadDocumentDialog>("Upload", Width);
        dialog.Object.Get<Background>().Surface = Surface.PanelInRoom with { Depth = Depth.Dialog }; // Lies over text.
        dialog._terms = $"{terms}/upload";
        dialog._description = $"{dialog._terms}/{(hasAddress ? withEmail : withoutEmail)}";
        dialog.AddTexts();
        dialog.SetLocalisedText(PopupUI.Header, $"{dialog._terms}/title");
        dialog.SetLocalisedText(PopupUI.Body, dialog._description);
        dialog.AddButtons(hasAddress);
        return dialog;
    }

    /// <summary>Has the address sent to the learner. One press sends one request, and only what was accepted counts as sent.</summary>
    public async Task EmailLinkAsync()
    {
        if (_isAsking)
            return;
        _isAsking = true;
        _emailLink.IsInteractable = false;
        string id = UserProfileManager.Instance?.UserProfile.ID ?? "";
        var reply = await DirectCalls.Post(PostUserSendMessage.Url(id), RequestHeaders.Full(), new PostUserSendMessage());
        _isAsking = false;
        if (reply.Succeeded)
        {
            MVLogger.Log("EmailLink sent successfully", LogClassification.Network);
            SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions(
                Localisation.GetText($"{LOCALISATION_PREFIX}/upload/emailed/title"),
                Localisation.GetText($"{LOCALISATION_PREFIX}/upload/emailed/text"),
                Localisation.GetText("CONTINUE")));
        }
        else
        {
            MVLogger.Log($"EmailLink failed: {reply.Message}", LogClassification.Error);
        }
        if (!this.Exists())
            return;
        _emailLink.IsInteractable = true;
        SetLocalisedText(PopupUI.Body, reply.Succeeded ? _description : $"{LOCALISATION_PREFIX}/upload/notEmailed");
    }

    private void AddButtons(bool canEmail)
    {
        bool opensBrowser = Keys.AllowLaunchExternalTool.Value;
        var row = this.AddRow(Space.Small, Align.End);
        row.Padding = new Edges(0, Space.Large, 0, 0);
        Cross = row.AddButton(Localisation.GetText($"{LOCALISATION_PREFIX}/upload/back"), () => Hide());
        _emailLink = row.AddButton(
            Localisation.GetText($"{LOCALISATION_PREFIX}/upload/email"),
            () => EmailLinkAsync().Forget("Asking for an e-mail"),
            opensBrowser ? ControlStyle.Secondary : ControlStyle.Primary);
        _emailLink.Object.ActiveSelf = canEmail;
        if (opensBrowser)
        {
            row.AddButton(
                Localisation.GetText($"{LOCALISATION_PREFIX}/upload/open"),
                () => OpenPageAsync().Forget("Opening the page for slides"),
                ControlStyle.Primary);
        }
    }

    /// <summary>An address that begins with a slash lies at the backend, which names the learner's own page.</summary>
    private async Task OpenPageAsync()
    {
        string address = Localisation.GetText($"{_terms}/learnMoreURL");
        if (address.StartsWith('/'))
            address = await DocumentManager.FindUploadPageAsync(address[1..]) ?? "";
        if (!this.Exists())
            return;
        if (address.Length == 0)
            SetLocalisedText(PopupUI.Body, "errors/connection/text");
        else if (World.Services.Find<WebBrowser>()?.Open(address) == true)
            SetLocalisedText(PopupUI.Body, _description); // An attempt before may have failed.
        else
            TextUtils.SetText(Object, PopupUI.Body, Localisation.GetText($"{LOCALISATION_PREFIX}/upload/noBrowser").Replace("{address}", address));
    }
}
