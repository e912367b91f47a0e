/*
 * Registers console commands that start, use and end a DebugFilmMode. No state is kept here: each
 * command looks for the film mode in the scenes, and its presence there is what Toggle goes by.
 * Without it, the commands for pictures and menus do nothing.
 */
using Mirevo.Core.Screenshots;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.StepGraph;

namespace Mirevo.DevTools;

/// <summary>Clean pictures while a unit plays, from the console.</summary>
internal static class FilmCommands
{
    private static readonly Vector2 _fullScreen = new(1920, 1080);

    public static void Register(DeveloperConsole console)
    {
        console.Register("DebugFilmMode", "A camera of its own for clean pictures, where the learner looks from now; once more ends it", Toggle);
        console.Register("FilmScreenshot", "A picture of that camera, into the folder for pictures", static () => Find()?.TakeScreenshot());
        console.Register("FilmToggleMenus", "Hides what steps show, or shows it again", static () => Find()?.ToggleMenus());
    }

    private static DebugFilmMode? Find() => World.Current.Scenes.Find<DebugFilmMode>();

    private static void Toggle()
    {
        if (Find() is { } film)
        {
            // ToggleMenus has scaled the steps to zero, and they would stay hidden once the object
            // that can bring them back is gone.
            if (!film.MenusShowing)
                film.ToggleMenus();
            film.Object.Destroy();
            return;
        }
        // Disabled, because DebugFilmMode has it drawn by an explicit call at the end of each
        // frame.
        var camera = new SceneObject("Film camera").Add(new Camera { Enabled = false });
        var steps = StepSequencer.Instance!.Object;
        camera.Object.Add(new DebugFilmMode
        {
            OverlayCanvas = steps,
            SequencerObj = steps,
            FilmCamera = camera.Object.Add(new SimpleCameraScreenshot { ScreenshotFormats = new(new ScreenshotOutputFormats.Format { Resolution = _fullScreen }) }),
        });
    }
}
