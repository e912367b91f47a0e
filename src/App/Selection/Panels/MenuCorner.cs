using Mirevo.Core.Errors;
using Mirevo.Engine.UI.Typography;
using Mirevo.Menus.Hub;
using Mirevo.People;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.UI;

namespace Mirevo.Selection.Panels;

/// <summary>Stands at the end of a first page's title row: new tasks, a code, and who the learner is.</summary>
public sealed class MenuCorner : BoxComponent
{
    private const float PortraitSize = 32;
    private const float LongestName = 240;

    private Row _row = null!;
    private Button? _learner;
    private (string? Avatar, string? Name)? _shown;

    private static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    public void Populate(ContentSelectionSequence menu)
    {
        if (ContentTracker.Current.UserContentMode == ContentTracker.Mode.Class)
            AddButton("refresh", "menu/refresh", () => menu.Run(Refresh(menu)), isKnown: menu.Panels.ShowsClass);
        AddButton("keyboard", "menu/enterCode", static () => Open(ApplicationUI.PanelType.Pincode));
        ShowLearner();
    }

    /// <param name="isKnown">Everybody knows the sign: it needs no text beside it.</param>
    public void AddButton(string icon, string term, Action press, bool isKnown = false)
    {
        if (isKnown)
            _row.AddIconButton(icon, term, press);
        else
            _row.AddButton(Localisation.GetText(term), press, icon: icon);
    }

    /// <param name="picture">A picture file; none for learners who have not chosen who they are.</param>
    public void ShowLearner(string name, string? picture)
    {
        _learner?.Object.Destroy();
        _learner = _row.AddButton(ControlStyle.Bare, static () => Open(ApplicationUI.PanelType.UserProfile)).Sized(height: Metrics.Button);
        _learner.Term = "menu/profile"; // A face alone has no name.
        var row = _learner.Object.Add<Row>();
        (row.Padding, row.Spacing) = (new Edges(Space.Tiny, 0), Space.Small);
        _learner.AddPortrait(PortraitSize, picture);
        if (name.Length > 0)
            AddName(_learner, name);
    }

    protected override void Build()
    {
        _row = Object.Add<Row>();
        _row.Spacing = Space.Small;
    }

    /// <summary>They may have changed their looks in their profile.</summary>
    protected override void Update()
    {
        if (_shown is not null && _shown != (Profile.CurrentAvatar, Profile.DisplayName))
            ShowLearner();
    }

    private static void Open(ApplicationUI.PanelType panel) => ApplicationUI.Instance?.OpenPanel(panel);

    /// <summary>The class may have got something new to do.</summary>
    private static async Task Refresh(ContentSelectionSequence menu)
    {
        UnitLoader.SetLoadingScreen(true);
        bool isDone = await Assignments.Fetch();
        UnitLoader.SetLoadingScreen(false);
        if (isDone)
            menu.Restart();
        else
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.CATEGORY_CUSTOMISATIONS_DOWNLOAD_FAIL, "", menu.Restart);
    }

    private void ShowLearner()
    {
        _shown = (Profile.CurrentAvatar, Profile.DisplayName);
        var avatar = AvatarBank.Current.FindAvatarInfoByID(Profile.CurrentAvatar);
        if (avatar is not null || !string.IsNullOrEmpty(Profile.DisplayName))
            ShowLearner(Profile.DisplayName ?? "", avatar?.CloseupImageSmile);
    }

    private static void AddName(Button learner, string name)
    {
        var text = learner.AddText(name, TypeStyle.Label);
        (text.IsLiteral, text.Overflow, text.MaxLines) = (true, Overflow.Ellipsis, 1);
        text.Sized(Math.Min(text.ContentWidth + 1, LongestName));
    }
}
