/*
 * Shows the same seven remarks as a grid or as columns, in English or Arabic. BuildParts makes the
 * canvas and the table once, and Fill then gives that table its direction, titles and items at
 * each step.
 */
using Mirevo.Engine;
using Mirevo.SceneBrowser.UI;
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.Lists;

public sealed class TablesScene : ApplicationScene
{
    /// <summary>
    /// The entries are also keys into the gallery texts, so a new one needs a text in both
    /// languages.
    /// </summary>
    private static readonly string[] _seen =
    [
        "You named an example", "You said what you did", "You left out the result",
        "Hard question", "About yourself", "Why this job?", "Needs practice",
    ];

    private Canvas _canvas = null!;
    private TableUI _table = null!;

    public override string Name => "tables";

    public override string About => "What the learner found and missed, to be looked at again.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Grid", () => Fill(GalleryTexts.English, isGrid: true)),
        new("Columns", () => Fill(GalleryTexts.English, isGrid: false)),
        new("Grid, Arabic", () => Fill(GalleryTexts.Arabic, isGrid: true)),
        new("Columns, Arabic", () => Fill(GalleryTexts.Arabic, isGrid: false)),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        _canvas = new SceneObject("Screen").Add<Canvas>();
        _canvas.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        _table = _canvas.AddPanel(Surface.Panel).Sized(720).Pin(Anchor.Centre).AddChild<TableUI>();
        Fill(GalleryTexts.English, isGrid: true);
    }

    private void Fill(GalleryTexts texts, bool isGrid)
    {
        _canvas.Box.Direction = texts.Direction;
        // Indexes 2 and 5 get the warning look and the other five the positive one. Columns
        // alternate, so four items go to column 0 and three to column 1. The query is lazy: the
        // items come into being when the table goes through them.
        var items = _seen.Select((text, i) => new TableUI.TableClass(
            texts[text], i % 3 == 2 ? "cancel" : "check_circle", i % 3 == 2 ? Palette.Warning : Palette.Positive, Open)
        {
            ColumnNumber = i % 2,
        });
        _table.ChangeColumnTitles(texts["Good"], texts["Needs practice"]);
        if (isGrid)
            _table.InitialiseGrid(texts["Why this job?"], texts["What drew you to this job?"], items);
        else
            _table.InitialiseColumns(texts["Why this job?"], texts["What drew you to this job?"], items);
    }

    /// <summary>
    /// Items take an action for their click; here it leads nowhere.
    /// </summary>
    private static void Open()
    {
    }
}
