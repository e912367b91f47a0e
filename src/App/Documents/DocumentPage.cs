using Mirevo.Accessibility;
using Mirevo.UI;

namespace Mirevo.Documents;

/// <summary>A page over the room for everything about documents: a title row, and below it whatever is to be seen now.</summary>
public sealed class DocumentPage : DialogUI
{
    private const float HeaderTop = 24;
    private const float ContentTop = 84;
    private const float ContentBottom = 64;

    private Button _back = null!;
    private Text _title = null!;
    private Text _description = null!;
    private Action? _goBack;
    private Spinner _spinner = null!;

    /// <summary>At the end of the title row.</summary>
    public Row Actions { get; private set; } = null!;

    public Group Content { get; private set; } = null!;

    /// <summary>Nothing can be pressed until what was asked for is there.</summary>
    public bool IsLoading
    {
        set
        {
            _spinner.Object.ActiveSelf = value;
            (Content.IsInteractable, Content.Opacity) = (!value, value ? 0.4f : 1);
            foreach (var button in Actions.Object.FindAllInChildren<Button>())
                button.Object.GetOrAdd<Group>().IsInteractable = !value;
            if (!value)
                ScreenReaderManager.Instance?.Announce(Object); // Before, there was nothing to read.
        }
    }

    /// <summary>Begins an empty page.</summary>
    /// <param name="goBack">Null where there is no way back.</param>
    public void Begin(string title, string description, Action? goBack = null)
    {
        Scenegraph.DestroyImmediateChildren(Actions.Object);
        Scenegraph.DestroyImmediateChildren(Content.Object);
        (_title.Value, _description.Value, _goBack) = (title, description, goBack);
        _back.Object.ActiveSelf = goBack is not null;
    }

    protected override void Build()
    {
        base.Build();
        this.Fill();
        // Reaches over the edges while the page rises.
        this.AddChild<Background>("Veil").Fill(-2 * Motion.AppearRise).Surface = Surface.Veil;
        var page = this.AddChild<Box>("Page").Pin(Anchor.Top).Sized(Metrics.ScreenWidth, Metrics.ScreenHeight);
        var free = new Edges(Metrics.MarginX, 0, Metrics.MarginX + Metrics.UnitStrip + Space.Small, 0);
        var header = page.AddRow(Space.Normal).FillAlong(Anchor.Top, free).Sized(height: Metrics.Strip);
        header.Box.Position = new Vector2(0, -HeaderTop);
        Cross = _back = header.AddIconButton("arrow_back", "steps/back", () => _goBack?.Invoke());
        var texts = header.AddColumn().Grow();
        _title = texts.AddText("", TypeStyle.Title);
        _description = texts.AddText("", TypeStyle.BodySmall, Palette.TextSoft);
        Actions = header.AddRow(Space.Small);
        Content = page.AddChild<Group>("Content").Fill(new Edges(Metrics.MarginX, ContentTop, Metrics.MarginX, ContentBottom));
        _spinner = page.AddChild<Spinner>().Sized(Metrics.IconFeature, Metrics.IconFeature).Pin(Anchor.Centre);
    }
}
