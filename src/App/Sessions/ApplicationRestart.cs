using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.UI;

namespace Mirevo.Sessions;

public static class ApplicationRestart
{
    /// <summary>Until then, what was under way in the background holds the old scene. The menu is at rest.</summary>
    private const int MillisecondsToForget = 1000;

    /// <summary>Begins anew with the first scene; an application that an outside platform started ends instead.</summary>
    public static void Run()
    {
        ScenarioManager.Instance?.UnloadCurrentSession();
        ContentTracker.Current.ResetSelections();
        SystemUIManager.ForgetInterrupted();
        if (ScreenFade.Active is { } fade)
            fade.Amount = 1;
        if (ExternalLaunch.Current.HasLaunchParameters)
            ApplicationExtensions.Quit();
        else
            ReloadFirstScene(World.Current).Forget("Beginning anew");
    }

    private static async Task ReloadFirstScene(World world)
    {
        await Task.Yield(); // Who asked for it is still at work in the scene that goes.
        world.Scenes.ReloadFirst();
        await world.Tasks.Delay(MillisecondsToForget);
        Leftovers.Clear(world);
    }
}
