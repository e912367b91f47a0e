/*
 * Shows one painted image in six cells of a grid, each with another picture setting, and a
 * camera's view in a seventh. Build paints the image once and all six pictures share it. Add
 * returns the picture it made, so that Build can change a single setting on it.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using SkiaSharp;

namespace Mirevo.SceneBrowser.UI;

public sealed class PictureScene : DemoScene
{
    /// <summary>
    /// A view of 176 by 120 is wider than the square image, so the ways of fitting look different.
    /// </summary>
    private const float Width = 176;
    private const float Height = 120;

    public override string Name => "pictures";

    public override string About => "One picture shown in different ways, and what a camera sees.";

    public override void Build(World world)
    {
        var canvas = new SceneObject("Screen").Add<Canvas>();
        canvas.AddChild<Background>().Fill().Surface = new Surface(Palette.PanelSolid, 0);
        var grid = canvas.AddGrid(columns: 4, Space.Large);
        var image = PaintExample();
        Add(grid, "Whole", image);
        Add(grid, "Cover", image).Fit = PictureFit.Cover;
        Add(grid, "Stretch", image).Fit = PictureFit.Stretch;
        Add(grid, "Round corners", image).Radius = Radius.Card;
        Add(grid, "Tinted", image).Tint = Palette.Accent;
        Add(grid, "60 % of it", image).Filled = 0.6f;
        AddCell(grid, "A camera").AddChild<TextureView>().Sized(Width, Height).Texture = Film();
    }

    private static Picture Add(Grid grid, string title, SKImage image)
    {
        var picture = AddCell(grid, title).AddChild<Picture>().Sized(Width, Height);
        picture.Image = image;
        return picture;
    }

    private static Column AddCell(Grid grid, string title)
    {
        var cell = grid.AddColumn(Space.Tiny);
        cell.AddText(title, TypeStyle.Small, Palette.TextSoft);
        return cell;
    }

    private static SKImage PaintExample()
    {
        using var surface = SKSurface.Create(new SKImageInfo(300, 300));
        surface.Canvas.Clear(SKColors.White);
        using var paint = new SKPaint { Color = Palette.Warning, IsAntialias = true };
        // A radius of 140 around the middle of a 300 square leaves 10 free on each side, so a crop
        // or a stretch is easy to see.
        surface.Canvas.DrawCircle(150, 150, 140, paint);
        // The snapshot is an image of its own and stays usable after the surface is disposed on
        // return.
        return surface.Snapshot();
    }

    private static RenderTexture Film()
    {
        var camera = MeetingRoom.Enter();
        // Twice the size at which it is shown, 2 × 176 by 2 × 120, so the proportions stay the
        // same.
        camera.Target = new RenderTexture(352, 240);
        return camera.Target;
    }
}
