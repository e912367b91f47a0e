/*
 * Walks through a first start with the keyboard alone, from the opening screen to the switch of
 * the screen reader. GoTo presses Tab until the wanted word is selected and then Enter, while
 * WaitFor holds the walk until the next screen has appeared. The application runs in a temporary
 * folder of its own, so nothing set earlier can help; the folder is deleted afterwards.
 */
using Mirevo.Accessibility;
using Mirevo.Engine.Input;
using Mirevo.Menus.Hub;
using static Mirevo.Menus.Hub.ApplicationUI;

namespace Mirevo.App.Tests.Accessibility;

/// <summary>Somebody without a mouse starts for the first time, and finds what helps them.</summary>
[Collection(nameof(WindowApp))]
public sealed class WithoutMouseTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-keys-").FullName;

    private static Engine.UI.Events.Selection Selection => UserInterface.Of(Engine.World.Current).Selection;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void TheKeyboardLeadsFromTheFirstStartToTheScreenReader()
    {
        using var app = new WindowApp(_folder, "without mouse");
        Keys.SkipOnboarding.Set(true);
        app.WaitFor("Go on without");
        app.Press(Key.Enter); // The main button, without looking for it.
        app.WaitFor("I agree");
        GoTo(app, "Read all of it");
        app.Press(Key.Escape);
        app.WaitFor("I agree");
        app.Press(Key.Enter);
        app.WaitFor("What would you like to practise?");
        GoTo(app, "Menu");
        GoTo(app, "Accessibility");
        app.WaitFor("Reads aloud what you select");
        GoTo(app, "Screen reader");
        GoTo(app, "Apply");
        app.Run(2);
        // The test itself sets neither value: both must come from using the keyboard and the
        // panel.
        Assert.Equal((true, true), (Keys.ScreenReader.Value, Keys.KeyboardNavigation.Value));
        Assert.False(ApplicationUI.Instance!.IsOpen(PanelType.Accessibility));
    }

    private static void GoTo(WindowApp app, string word)
    {
        var passed = new HashSet<SceneObject?>();
        do
        {
            app.Press(Key.Tab);
            // Add returns false for an object already passed. Tab has then gone round in a circle
            // without meeting the word, and the test fails instead of looping for ever.
            Assert.True(passed.Add(Selection.Selected), $"Tab does not lead to \"{word}\".");
        }
        while (UIElement.Of(Selection.Selected!).Words[0] != word);
        app.Press(Key.Enter);
        app.Run(1);
    }
}
