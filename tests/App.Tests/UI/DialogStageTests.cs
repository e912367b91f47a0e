/*
 * Checks that a dialog placed below a face stays in view when the window changes its shape. A main
 * camera and a skeleton with nothing but a head provide the face, and an overridden screen size
 * stands for the window. The dialog is measured once in a tall window and again in a low one.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.UI;
using Mirevo.UI.Placement;

namespace Mirevo.App.Tests.UI;

public sealed class DialogStageTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    /// <summary>Below a face there is less room in some windows than in others.</summary>
    [Fact]
    public void ADialogIsInViewAlsoAfterTheWindowHasChanged()
    {
        var eyes = new SceneObject("Eyes") { Tag = Camera.MainTag };
        eyes.Add<Camera>();
        eyes.Transform.Position = new Vector3(0, 0, -2);
        new SceneObject("Somebody").Add(new Skeleton(new SkeletonData { Names = ["Head"], Parents = [-1], Rest = new Pose(1) }));
        var stage = DialogStage.AddTo(new SceneObject("Screen"), order: 0);
        ScreenSizeReporter.SetWidthHeightOverride(960, 1080);
        _app.RunFrame();
        var dialog = stage.AddDialog<DialogUI>("Report");
        dialog.Sized(400, 400).Show();
        _app.Run(1);
        Assert.True(Top() >= stage.Box.Size.Y / 2);

        ScreenSizeReporter.SetWidthHeightOverride(1280, 720);
        _app.RunFrame();
        _app.RunFrame();
        // The dialog is 400 high, so its top may lie no lower than that distance above the lower
        // edge.
        Assert.InRange(Top(), 0, stage.Box.Size.Y - 400);

        // The canvas origin seen from the dialog, negated, is the dialog's corner on the canvas.
        float Top() => -dialog.Box.FromCanvas(Vector2.Zero).Y;
    }
}
