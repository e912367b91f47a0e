using Mirevo.Engine;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.SceneBrowser.UI;

public sealed class GalleryScene : DemoScene
{
    public override string Name => "gallery";

    public override string About => "Every control in every state.";

    public override void Build(World world)
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var scrim = new SceneObject("Scrim", canvas.Object).Add<Background>();
        scrim.Surface = Surface.Scrim;
        (scrim.Box.AnchorMin, scrim.Box.AnchorMax) = (Vector2.Zero, Vector2.One);
        var panel = new SceneObject("Panel", canvas.Object).Add<Background>();
        panel.Surface = Surface.Dialog;
        (panel.Box.Width, panel.Box.Height) = (400, 190);
        var row = panel.Object.Add<Row>();
        (row.Padding, row.Spacing) = (24, 12);
        for (int i = 0; i < 3; i++)
        {
            var card = new SceneObject("Card", panel.Object).Add<Background>();
            card.Surface = ControlStyle.Primary.Normal.Surface;
            (card.Box.Width, card.Box.Height) = (80, 40);
        }
        card_turn(panel);
    }

    private static void card_turn(Background panel) => panel.Object.Children[1].Transform.LocalEulerAngles = new Vector3(0, 0, 20);
}
