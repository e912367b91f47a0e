using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;

namespace Mirevo.App.Tests.UI;

/// <summary>A canvas in the application, and a mouse for it.</summary>
public sealed class TestScreen : IDisposable
{
    public TestApp App { get; } = new();

    public Canvas Canvas { get; } = new SceneObject("Screen").Add<Canvas>();

    /// <summary>Presses what lies in the middle of the control.</summary>
    public void Click(Component control)
    {
        App.RunFrame(); // Sizes the canvas.
        var box = control.Object.Box();
        var corner = -box.FromCanvas(Vector2.Zero);
        Click(corner + box.Size / 2);
    }

    /// <param name="point">Reference pixels from the upper left corner.</param>
    public void Click(Vector2 point)
    {
        App.RunFrame();
        var screen = UserInterface.Of(App.World);
        screen.Pointer.MoveTo(point * screen.Scale);
        screen.Pointer.Press();
        screen.Pointer.Release();
    }

    public void Dispose() => App.Dispose();
}
