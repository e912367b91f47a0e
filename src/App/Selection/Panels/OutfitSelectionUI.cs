using Mirevo.People;
using Mirevo.Selection.Cards;

namespace Mirevo.Selection.Panels;

/// <summary>Clothes for the learner's avatar, who tries them on. It gives back the outfit's id.</summary>
public sealed class OutfitSelectionUI : ChoicePanel
{
    /// <summary>Outfits of this set are never offered.</summary>
    private const string InvisibleSet = "Invisible";

    private const int ColumnsPerPage = 3;
    private const float CardWidth = 197;
    private const float PreviewWidth = 304;
    private const float PreviewHeight = 467;

    private UserPreview _preview = null!;
    private AvatarInfo? _wearer;

    /// <summary>The first page fills row by row; what follows comes column by column.</summary>
    public static int ColumnIndexForItem(int number) => number < PerColumn * ColumnsPerPage
        ? number % ColumnsPerPage
        : number / PerColumn;

    /// <param name="current">What the learner wears now; it need not be among the outfits.</param>
    /// <returns>The number of outfits to choose from.</returns>
    public int PopulateForCategory(AvatarInfo wearer, string? category, string? current)
    {
        var outfits = OutfitBank_v05.Current.GetByRigAndCategory(wearer.RigType, category)
            .Where(static outfit => !outfit.VisibleInSets.Contains(InvisibleSet))
            .ToList();
        _wearer = wearer;
        SetTitle(Localisation.GetText("outfitSelection/header"), Localisation.GetText("outfitSelection/text"));
        SelectButton.Label.Value = Localisation.GetText("outfitSelection/button");
        _preview.Show(wearer, current);
        Fill([.. outfits.Select(outfit => new ChoiceCard(outfit.ID, wearer.OutfitImage(outfit.ID)) { Description = Localisation.GetText($"outfit/{outfit.ID}") })], CardWidth, ColumnIndexForItem);
        Highlight(outfits.Exists(outfit => outfit.ID == current) ? current : outfits.FirstOrDefault()?.ID);
        return outfits.Count;
    }

    protected override void OnHighlight(string id) => _preview.Show(_wearer!, id);

    protected override void Build()
    {
        base.Build();
        var ground = this.AddChild<Background>().Pin(Anchor.TopLeft, Metrics.MarginX, ContentTop).Sized(PreviewWidth, PreviewHeight);
        ground.Surface = ControlStyle.Card.Normal.Surface;
        _preview = ground.AddChild<UserPreview>().Fill();
        float side = PreviewWidth + Metrics.Gutter;
        Columns.Pin(Anchor.TopLeft, Metrics.MarginX + side, ContentTop);
        Pagination.Box.Position += new Vector2(side / 2, 0);
        Pagination.MaxGroupSizePerPage = Pagination.ColumnItemCount = ColumnsPerPage;
    }
}
