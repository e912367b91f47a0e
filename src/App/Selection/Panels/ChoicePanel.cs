using Mirevo.Engine.UI.Events;
using Mirevo.Selection.Cards;
using Mirevo.UI;

namespace Mirevo.Selection.Panels;

/// <summary>Pictures in columns of two, of which the learner chooses one and confirms that.</summary>
public abstract class ChoicePanel : SelectionPanel<string>
{
    /// <summary>Cards in a column.</summary>
    protected const int PerColumn = 2;

    private readonly List<ChoiceCard> _cards = [];
    private Spinner _spinner = null!;

    /// <summary>Goes on with what is chosen.</summary>
    protected Button SelectButton { get; private set; } = null!;

    protected Row Columns { get; private set; } = null!;

    protected string? Chosen => _cards.Find(static card => card.IsChosen)?.ID;

    /// <summary>The choice is being tried: nothing can be changed meanwhile.</summary>
    public bool IsBusy
    {
        set
        {
            _spinner.Object.ActiveSelf = value;
            IsInteractable = !value;
            SelectButton.IsInteractable = !value && Chosen is not null;
        }
    }

    /// <summary>Marks a picture and turns to its page. Nothing changes if it is not among them.</summary>
    public void Highlight(string? id)
    {
        int number = _cards.FindIndex(card => card.ID == id);
        if (number < 0)
            return;
        foreach (var card in _cards)
            card.IsChosen = card.ID == id;
        SelectButton.IsInteractable = true;
        OnHighlight(id!);
        Pagination.GotoItem(_cards[number].Object.Parent!.SiblingIndex / Pagination.MaxGroupSizePerPage * Pagination.MaxGroupSizePerPage);
    }

    protected virtual void OnHighlight(string id)
    {
    }

    /// <param name="columnOf">Tells the column of a card by its number.</param>
    protected void Fill(IReadOnlyList<ChoiceCard> cards, float width, Func<int, int> columnOf)
    {
        for (int i = 0; i < cards.Count; i++)
        {
            while (Columns.Object.Children.Count <= columnOf(i))
                Columns.AddColumn(Metrics.Gutter).Sized(width);
            var card = cards[i];
            new SceneObject(card.ID, Columns.Object.Children[columnOf(i)]).Add(card);
            card.Clicked.Add(() => Highlight(card.ID));
            _cards.Add(card);
        }
        Pagination.Setup();
    }

    protected override void Build()
    {
        base.Build();
        _spinner = Header.AddChild<Spinner>().Sized(Metrics.IconLarge, Metrics.IconLarge);
        _spinner.Object.ActiveSelf = false;
        SelectButton = Header.AddButton("", () => Select(Chosen!), ControlStyle.Primary);
        SelectButton.IsInteractable = false;
        Columns = this.AddRow(Metrics.Gutter).Pin(Anchor.TopLeft, Metrics.MarginX, ContentTop);
        Columns.Across = Align.Start;
        Columns.Object.Add(new UIWindow { GoesAlongRows = true });
        Pagination.PageHolder = Columns.Object;
        var texts = Header.Object.Children.Where(part => part != SelectButton.Object);
        Object.Add(new UIWindow { PreferredOrderOfElements = [.. texts, Columns.Object, Pagination.Object, SelectButton.Object] });
    }
}
