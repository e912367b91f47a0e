/*
 * Fills a canvas with the table of control states and, below it, the composed examples, in English
 * or Arabic. Build makes the canvas once and calls Fill, which the language steps call again. Fill
 * needs that canvas, clears it and builds the whole page anew.
 */
using Mirevo.Engine;

namespace Mirevo.SceneBrowser.UI;

public sealed class GalleryScene : DemoScene
{
    private Canvas? _canvas;

    public override string Name => "gallery";

    public override string About => "Every control in every state.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("English", () => Fill(GalleryTexts.English)),
        new("Arabic", () => Fill(GalleryTexts.Arabic)),
    ];

    public override void Build(World world)
    {
        _canvas = new SceneObject("Gallery").Add<Canvas>();
        Fill(GalleryTexts.English);
    }

    private void Fill(GalleryTexts texts)
    {
        // The controls get their words while they are made, so another language needs new
        // controls.
        foreach (var old in _canvas!.Object.Children)
            old.Destroy();
        // The canvas outlives each fill, so its direction has to be set again every time.
        _canvas.Box.Direction = texts.Direction;
        _canvas.AddChild<Background>().Fill().Surface = new Surface(Palette.PanelSolid, 0);
        var view = _canvas.AddChild<ScrollView>().Fill();
        view.MakesRoomForBar = false;
        var page = view.Content;
        page.Padding = new Edges(Metrics.MarginX, 31, Metrics.MarginX, Metrics.MarginY);
        page.AddText(texts["Components"], TypeStyle.Title);
        new GalleryStates(page, texts).Add();
        new GalleryExamples(page, texts).Add();
    }
}
