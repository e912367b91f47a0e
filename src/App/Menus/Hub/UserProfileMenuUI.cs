/*
 * Builds a page about the current learner: a preview, their status, cards for avatar and outfit,
 * and a row for signing in or out. Make fills it once from the profile, and nothing here refreshes
 * it; the cards hide the page before they open another panel. Signing out is the long path:
 * SignOut sends what is outstanding, waits for a limited time, lets FindTrouble name what would be
 * lost, asks if need be, then forgets the learner and restarts the application.
 */
using Mirevo.Accounts;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.Selection;
using Mirevo.Selection.Cards;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.UI;
using PanelType = Mirevo.Menus.Hub.ApplicationUI.PanelType;

namespace Mirevo.Menus.Hub;

/// <summary>Tells learners who they are here, lets them change how they look, and signs them out.</summary>
public sealed class UserProfileMenuUI : DialogUI
{
    private const string Terms = "settings/userProfile";
    /// <summary>
    /// The picture of a person is wider than this ground: 224 + 2 * 40 = 304.
    /// </summary>
    private const float PreviewWidth = 224;

    /// <summary>By which the pictures of people reach beyond them on each side.</summary>
    private const float PreviewMargin = 40;

    /// <summary>
    /// The picture takes 140 of this at the top, which leaves a little under 50 for the label.
    /// </summary>
    private const float CardHeight = 188;
    private const float PictureHeight = 140;

    /// <summary>Milliseconds for which whoever signs out waits for their account to answer.</summary>
    private const int LongestWait = 4000;

    private static UserProfileManager Profiles => UserProfileManager.Instance!;

    /// <summary>
    /// Read anew at each use, so after an await it can belong to somebody else. SignOut compares
    /// ids for that reason.
    /// </summary>
    private static UserProfile Profile => Profiles.UserProfile;

    /// <summary>Nothing of what they do outlasts their time here.</summary>
    internal static bool LosesAll => IsGuest || (AppSettings.SharedDevice && !Profiles.UserSignedIn);

    private static bool IsGuest => Profile.Type == UserProfile.UserType.Guest;

    public static UserProfileMenuUI Make(DialogStage stage)
    {
        var page = stage.AddPage<UserProfileMenuUI>("menu/profile");
        page.OnSelection(_ => page.Hide());
        page.Populate();
        return page;
    }

    private static string Text(string term) => Localisation.GetText($"{Terms}/{term}");

    private void Populate()
    {
        var avatar = AvatarBank.Current.FindAvatarInfoByID(Profile.CurrentAvatar);
        var body = this.AddChild<Box>("Body").Grow();
        ShowPreview(body, avatar);
        // The inset on the left keeps this column clear of the preview, which is pinned to the
        // same body.
        var side = body.AddColumn(Space.Large).Fill(new Edges(PreviewWidth + Space.Huge, 0, 0, 0));
        ShowStatus(side.AddColumn(Space.Hair));
        ShowLook(side.AddRow(Metrics.Gutter), avatar);
        side.AddSpace();
        ShowAccount(side.AddRow());
    }

    private static void ShowPreview(Box body, AvatarInfo? avatar)
    {
        var ground = body.AddChild<Background>().Pin(Anchor.TopLeft).Sized(PreviewWidth, body.Size.Y);
        ground.Surface = ControlStyle.Card.Normal.Surface;
        // There is no avatar if the profile's id is blank or the bank doesn't know it.
        if (avatar is null)
            ground.AddIcon("person", Metrics.IconFeature, Palette.TextSoft).Pin(Anchor.Centre);
        else
            ground.AddChild<UserPreview>().Fill(new Edges(-PreviewMargin, Space.Small)).Show(avatar, Profile.CurrentOutfit);
    }

    private static void ShowStatus(Column texts)
    {
        // This comes before the question about guests, so the guest texts below are only for
        // guests who count as signed in.
        if (!Profiles.UserSignedIn)
        {
            texts.AddText(Text("loggedOut/status"));
            texts.AddText(Text(LosesAll ? "loggedOut/sharedInstruction" : "loggedOut/logInInstruction"), colour: Palette.TextSoft);
            return;
        }
        if (IsGuest)
        {
            texts.AddText(Text("guest/status"));
            texts.AddText(Text("guest/logOutInstruction"), colour: Palette.TextSoft);
            return;
        }
        var config = Profile.UserSessionConfig;
        // The class is mentioned only if there is a ClassLearnerId; a ClassName alone is not
        // enough. Names that are null become empty.
        string status = Text($"{(string.IsNullOrEmpty(config.ClassLearnerId) ? "loggedIn" : "loggedInWithClass")}/status");
        texts.AddText(status
            .Replace("{{userName}}", TextUtils.AsLiteral(Profile.DisplayName ?? ""))
            .Replace("{{className}}", TextUtils.AsLiteral(config.ClassName ?? "")));
        texts.AddText(Text("loggedIn/logOutInstruction"), colour: Palette.TextSoft);
    }

    /// <summary>People who have no other clothes keep theirs.</summary>
    private void ShowLook(Row cards, AvatarInfo? avatar)
    {
        AddCard(cards, Text(avatar is null ? "pickAvatar" : "changeAvatar"), avatar?.CloseupImageSmile, "face", PanelType.AvatarSelection);
        // The chosen outfit comes first, then the one for the casual set. GetDefaultOutfitID falls
        // back to the first default outfit, so somebody with only a "Business" entry still gets a
        // picture.
        string? outfit = Profile.CurrentOutfit ?? avatar?.GetDefaultOutfitID(OutfitBank_v05.CasualSet);
        // Comparing with true also switches the card off when there is no avatar. Otherwise the
        // avatar's index decides: 130 and above can change clothes.
        AddCard(cards, Text("changeOutfit"), outfit is null ? null : avatar?.OutfitImage(outfit), "person", PanelType.OutfitSelection)
            .IsInteractable = avatar?.IsV05Avatar() == true;
    }

    /// <param name="icon">Stands in for a picture that is missing.</param>
    private Button AddCard(Row cards, string text, string? picture, string icon, PanelType panel)
    {
        var card = cards.AddButton(ControlStyle.Card, () => GoTo(panel)).Sized(0, CardHeight).Grow();
        var place = card.AddChild<Box>("Picture").FillAlong(Anchor.Top, 1).Sized(height: PictureHeight);
        if (picture is not null)
            place.AddPicture(picture, PictureFit.Whole).Fill();
        else
            place.AddIcon(icon, Metrics.IconFeature).Pin(Anchor.Centre);
        card.AddText(text, TypeStyle.Label).Pin(Anchor.BottomLeft, Metrics.CardPadding, Metrics.CardPadding);
        return card;
    }

    /// <summary>That panel leads back here.</summary>
    private void GoTo(PanelType panel)
    {
        // Presses stay locked until the panel is open, so a second press while the page closes
        // can't open another one.
        var locked = UIInput.LockPresses();
        Hide(() =>
        {
            ApplicationUI.Instance!.OpenPanel(panel);
            locked.Dispose();
        });
    }

    private void ShowAccount(Row row)
    {
        string account = AppSettings.Persistent.DisplayName;
        string organisation = account.Length > 0 ? Text("organisation").Replace("{{accountName}}", TextUtils.AsLiteral(account)) : "";
        // Added even when it is empty, because it grows and so takes up the room beside the
        // button.
        row.AddText(organisation, TypeStyle.BodySmall, Palette.TextSoft).Grow();
        if (Profiles.UserSignedIn)
            AddSignOut(row);
        else
            row.AddButton(Localisation.GetText("menu/enterCode"), MenuWay.EnterCode, icon: "keyboard");
    }

    private void AddSignOut(Row row)
    {
        // The handler needs the button that AddButton has yet to return. It reads the variable
        // only when pressed, and by then it is set.
        Button button = null!;
        button = row.AddButton(Localisation.GetText("signout"), () => SignOut(button).Forget("Signing out"), icon: "logout");
    }

    /// <summary>The computer keeps its account. Whoever closes the page meanwhile is signed out all the same.</summary>
    private async Task SignOut(Button button)
    {
        button.IsInteractable = false; // One press is enough, however long it takes.
        // Remembered before the first wait, to notice afterwards whether the profile has changed.
        string? learner = Profile.ID;
        var reporting = World.Services.Get<MRXReporting>();
        var sending = Profiles.SendToAccount();
        // Both are under way before anything is awaited, so they share the 4000 milliseconds.
        var all = Task.WhenAll(sending, reporting.SendMissed());
        // When time runs out, the sending is not cancelled; this method merely stops waiting for
        // it.
        await Task.WhenAny(all, MVAsyncUtilities.Delay(LongestWait));
        // True only if the account answered in time and said yes. If it did so after one second
        // while the missed reports still hang, this is true, and FindTrouble asks about the
        // reports separately.
        bool isAllKept = sending.IsCompleted && await sending;
        // Without trouble nobody is asked. If the learner has changed meanwhile, neither the
        // search for trouble nor the question takes place.
        bool leaves = Profile.ID == learner && (FindTrouble(isAllKept, reporting) is not { } trouble || await Agrees(trouble));
        // Compared again because the question can stay open for long, and the profile can change
        // while it does.
        if (leaves && Profile.ID == learner) // Whoever opens the page again can sign out there, too.
        {
            LicenseManager.ForgetLearner();
            // The restart is handed over as what follows the hiding, so the learner is forgotten
            // before it runs.
            Hide(ApplicationRestart.Run);
        }
        else if (button.Exists())
            button.IsInteractable = true;
    }

    /// <returns>The part of a term that says what is not in the learner's account; null if nothing is missing there.</returns>
    private static string? FindTrouble(bool isAllKept, MRXReporting reporting)
    {
        // The first reason that applies wins, so the order matters: a guest who has practised
        // where data is kept here gets "onlyHere", not "guest".
        bool hasPractised = Profile.ModuleProgression.HasStartedAnyModules();
        if (AppSettings.KeepsLearnerDataHere && hasPractised)
            return "onlyHere";
        // Guests are done here, so neither "notKept" nor "notSent" is ever said to them.
        if (IsGuest) // They never come back to their account.
            return hasPractised ? "guest" : null;
        if (!isAllKept)
            return "notKept";
        return reporting.HasMissed(Profile.ID!) ? "notSent" : null;
    }

    /// <summary>
    /// The trouble becomes part of the terms: "notSent" leads to
    /// "settings/userProfile/notSent/title" and the text beside it.
    /// </summary>
    private static Task<bool> Agrees(string trouble) => Confirmation.AskBeforeLoss(
        SystemUIManager.UIType.Standard, $"{Terms}/{trouble}/title", $"{Terms}/{trouble}/text", "signout", "CANCEL");
}
