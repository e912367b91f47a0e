/*
 * Shows five made-up groups of modules, each with a count, a picture and a percentage from 0 to
 * 100.
 */
using Mirevo.Core.Texts;
using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;

namespace Mirevo.SceneBrowser.Menu;

public sealed class SeriesScene : MenuScene
{
    public override string Name => "series";

    public override string About => "Groups of modules, four to a page.";

    protected override void Show(Canvas canvas)
    {
        var panel = canvas.AddChild<SeriesSelectionUI>();
        // Five groups are one more than the four to a page that About speaks of, so there is
        // something to turn to.
        panel.Populate(Localisation.GetText("dialog/content/series/title"),
        [
            Make("demo/interviews", 5, "panel-interview", 38),
            Make("demo/meetings", 4, "active-listening", 100),
            Make("demo/conflicts", 6, "difficult-talk", 12),
            Make("demo/speeches", 1, "first-minute", 0),
            Make("demo/interviews", 3, "onboarding", 0),
        ]);
        panel.OnCancel(static () => { });
        panel.Show();
    }

    private static SmallDescription Make(string title, int modules, string picture, float percentage)
    {
        // Only exactly 1 takes the singular: "demo/speeches" reads "1 module" in English, while 0
        // would take the plural.
        string word = Localisation.GetText(modules == 1 ? "module" : "modules");
        return new(Localisation.GetText(title), $"{modules} {word}", PictureOf(picture), percentage);
    }
}
