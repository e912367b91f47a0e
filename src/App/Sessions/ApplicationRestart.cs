using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;

namespace Mirevo.Sessions;

public static class ApplicationRestart
{
    /// <summary>Begins anew with the first scene; an application that an outside platform started ends instead.</summary>
    public static void Run()
    {
        ScenarioManager.Instance?.UnloadCurrentSession();
        ContentTracker.Current.ResetSelections();
        // Time would stand still in the new scene, too.
        PauseControl.SetHard(false);
        PauseControl.SetSoft(false);
        if (ScreenFade.Active is { } fade)
            fade.Amount = 1;
        if (ExternalLaunch.Current.HasLaunchParameters)
            ApplicationExtensions.Quit();
        else
            ReloadFirstScene(World.Current);
    }

    // Not at once: who asked for it is still at work in the scene that goes.
    private static void ReloadFirstScene(World world) => world.Tasks.Post(_ =>
    {
        world.Scenes.ReloadFirst();
        world.Tasks.Post(_ => Leftovers.Clear(world), null); // A frame later, when all of it is gone, and still in the dark.
    }, null);
}
