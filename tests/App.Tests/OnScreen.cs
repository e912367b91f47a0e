namespace Mirevo.App.Tests;

/// <summary>What a learner reads and presses, by the words on the screen.</summary>
internal static class OnScreen
{
    public static void WaitFor(this TestApp app, string text) => app.RunUntil(() => app.Find(text) is not null, text);

    /// <summary>A card is pressed by the name on it.</summary>
    public static void Press(this TestApp app, string text) => app.FindButton(text)?.Clicked.Raise();

    public static Button? FindButton(this TestApp app, string text) => app.Find(text)?.Object.FindInParents<Button>();

    public static Text? Find(this TestApp app, string text) =>
        app.World.Scenes.FindAll<Text>().Find(one => one.Value == text && one.Box.Canvas is not null);
}
