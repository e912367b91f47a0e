using Mirevo.Engine.UI.Typography;
using Mirevo.Menus.Hub;
using Mirevo.UI;

namespace Mirevo.Selection.Panels;

/// <summary>What a card tells about a kind of content.</summary>
/// <param name="Count">Such as "12 units".</param>
/// <param name="Image">A picture file.</param>
public sealed record CategoryDescription(PanelType Category, string Title, string Count, string Description, string Image);

/// <summary>The first page of the menu: the kinds of content, and who the learner is.</summary>
public sealed class CategorySelectionUI : UIPanel, IReturnsSelection<PanelType>
{
    private const float Top = 164;
    private const float Height = 388;
    private const float PictureHeight = 243;

    /// <summary>One line, also of Arabic letters.</summary>
    private const float TitleHeight = 38;

    /// <summary>So many cards fill a row at their full width; more are narrower.</summary>
    private const int FullRow = 4;

    private Action<PanelType>? _onSelection;
    private Text _title = null!;
    private Text _description = null!;
    private Row _cards = null!;

    public MenuCorner Corner { get; private set; } = null!;

    public void OnSelection(Action<PanelType>? listener) => _onSelection = listener;

    public void OnCancel(Action? listener)
    {
        // Nothing comes before the first page.
    }

    public void Populate(string title, string description, IReadOnlyList<CategoryDescription> categories)
    {
        (_title.Value, _description.Value) = (title, description);
        float columns = Math.Max(FullRow, categories.Count);
        float width = (Metrics.ScreenWidth - 2 * Metrics.MarginX + Metrics.Gutter) / columns - Metrics.Gutter;
        foreach (var category in categories)
            AddCard(category).Sized(width, Height);
        _cards.Object.Children.FirstOrDefault()?.Add<HarmonizeSiblingTextSizes>();
    }

    protected override void Build()
    {
        base.Build();
        var texts = this.AddColumn().Pin(Anchor.TopLeft, Metrics.MarginX, 80).Sized(Metrics.ScreenWidth - 2 * Metrics.MarginX);
        _title = texts.AddText("", TypeStyle.Display).Sized(height: TitleHeight);
        (_title.SmallestSize, _title.Overflow, _title.Across) = (TypeStyle.Title.Size, Overflow.Ellipsis, Align.End);
        _description = texts.AddText("", colour: Palette.TextSoft);
        _cards = this.AddRow(Metrics.Gutter).Pin(Anchor.TopLeft, Metrics.MarginX, Top);
        // The keyboard comes first to what learners are here for.
        var header = this.AddRow(Space.Normal).Sized(height: Metrics.Button)
            .FillAlong(Anchor.Top, new Edges(Metrics.MarginX, 0, Metrics.MarginX + PageMenu.Width, 0));
        header.Box.Position = new Vector2(0, -PageMenu.Top);
        header.AddSign(TypeStyle.Title);
        header.AddSpace();
        Corner = header.AddChild<MenuCorner>();
    }

    private Button AddCard(CategoryDescription category)
    {
        var card = _cards.AddButton(ControlStyle.Card, () => _onSelection?.Invoke(category.Category));
        var picture = card.AddPicture(category.Image).FillAlong(Anchor.Top, new Edges(1, 0)).Sized(height: PictureHeight);
        (picture.Radius, picture.RoundsTopOnly, picture.Box.Position) = (Radius.Card - 1, true, new Vector2(0, -1));
        var texts = card.AddColumn(Space.Hair, Metrics.CardPadding).Fill(new Edges(0, PictureHeight, 0, 0));
        var title = texts.AddText(category.Title, TypeStyle.Title);
        (title.Object.Name, title.SmallestSize) = ("Title", TypeStyle.Heading.Size); // For one long word.
        texts.AddText(category.Count, TypeStyle.LabelSmall, Palette.Accent);
        texts.AddText(category.Description, TypeStyle.BodySmall, Palette.TextSoft);
        return card;
    }
}
