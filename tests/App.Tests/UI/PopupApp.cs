using Mirevo.Controls;
using Mirevo.UI;

namespace Mirevo.App.Tests.UI;

/// <summary>An application with system popups, and a learner who clicks.</summary>
public sealed class PopupApp : IDisposable
{
    public PopupApp()
    {
        new SceneObject("Managers").Add<NoVR_Input>();
        new SceneObject("System popups").Add<SystemUIManager>();
        App.RunFrame();
    }

    public TestApp App { get; } = new();

    public Canvas Screen { get; } = new SceneObject("Screen").Add<Canvas>();

    /// <summary>What can be read on buttons now.</summary>
    public IEnumerable<string> Buttons => App.World.Scenes.FindAll<Button>().Select(WordOn);

    /// <summary>Moves the pointer to the button with this word and presses it there, whatever lies over it.</summary>
    public void Click(string word) => Click(App.World.Scenes.FindAll<Button>().Last(button => WordOn(button) == word));

    public void Click(Button button) => Click(button.Box.Size / 2 - button.Box.FromCanvas(Vector2.Zero));

    /// <param name="point">Reference pixels from the upper left corner of the screen.</param>
    public void Click(Vector2 point)
    {
        var userInterface = UserInterface.Of(App.World);
        userInterface.Pointer.MoveTo(point * userInterface.Scale);
        userInterface.Pointer.Press();
        userInterface.Pointer.Release();
    }

    public void Dispose() => App.Dispose();

    private static string WordOn(Button button) => button.Object.FindInChildren<Text>()?.Value ?? "";
}
