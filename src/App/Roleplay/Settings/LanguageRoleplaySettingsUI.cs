/*
 * Shows the offered languages as pages of card buttons and holds the one that is chosen. Build
 * makes the pages, the buttons and the pagination once; ShowWithCurrentLanguage needs all of them,
 * so it comes after Build. A click only moves the selection, and the caller reads
 * SelectedLanguageCode when the dialog has ended.
 */
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Roleplay.Settings;

/// <summary>The languages in which people can talk with the learner, six to a page.</summary>
public sealed class LanguageRoleplaySettingsUI : DialogUI
{
    public const float Width = 560;

    private const int MAX_BUTTONS_PER_PAGE = 6;
    private const int Columns = 2;
    private const float PageHeight = 3 * Metrics.Button + 2 * Space.Small;
    private const string Terms = "settings/roleplay/language/panel";

    private readonly Dictionary<string, Button> _buttons = [];
    private Pagination _pagination = null!;

    /// <summary>
    /// Setting it also repaints the cards, so exactly the button with this code looks chosen;
    /// before Build there are no buttons to mark.
    /// </summary>
    public string SelectedLanguageCode
    {
        get;
        private set
        {
            field = value;
            foreach (var (code, button) in _buttons)
                button.IsChosen = code == value;
        }
    } = "";

    /// <param name="code">In any letter case. Of a language that is not offered, the nearest is chosen.</param>
    public void ShowWithCurrentLanguage(string code)
    {
        SelectedLanguageCode = RoleplayLanguages.FindNearest(code);
        Populate(
            Localisation.GetText($"{Terms}/header"),
            Localisation.GetText($"{Terms}/description").Replace("{{locale}}", NameOf(SelectedLanguageCode)),
            Localisation.GetText("CONTINUE"));
        _pagination.Setup();
        // Integer division turns the place in the list into a page: the eighth language has index
        // 7, and 7 / 6 is page 1, the second. A code that is not offered has index -1, which
        // divides to 0, the first page.
        _pagination.GotoItem(RoleplayLanguages.OfferedLanguageCodes.ToList().IndexOf(SelectedLanguageCode) / MAX_BUTTONS_PER_PAGE);
    }

    protected override void Build()
    {
        base.Build();
        Object.Get<Column>().Spacing = Space.Small;
        this.AddTexts();
        var pages = this.AddChild<Box>("Pages").Sized(height: PageHeight);
        foreach (string[] codes in RoleplayLanguages.OfferedLanguageCodes.Chunk(MAX_BUTTONS_PER_PAGE))
        {
            var page = pages.AddChild<Grid>().FillAlong(Anchor.Top);
            (page.Columns, page.Spacing) = (Columns, Space.Small);
            // Buttons are stored under their code, so that the setter can find them again.
            foreach (string code in codes)
                _buttons[code] = page.AddButton(NameOf(code), () => SelectedLanguageCode = code, ControlStyle.Card);
            foreach (string code in codes)
                _buttons[code].ChosenStyle = ControlStyle.CardChosen;
        }
        _pagination = this.AddChild<Pagination>();
        _pagination.PageHolder = pages.Object;
        this.AddAnswers();
    }

    private static string NameOf(string code) => Localisation.GetText($"{Terms}/locales/{code}");
}
