using Mirevo.Engine;
using Mirevo.Engine.Audio;

namespace Mirevo.Core;

/// <summary>Holds the experience, softly or with all that moves, and tells every <see cref="IPausable"/>.</summary>
public static class PauseControl
{
    private const string CaptionsName = "CaptionsUI";

    /// <summary>A panel opens over the experience (true) or closes.</summary>
    public static void SetSoft(bool state)
    {
        if (AppSettings.SoftPaused == state)
            return;
        AppSettings.SoftPaused = state;
        foreach (var receiver in World.Current.Scenes.FindAll<IPausable>())
            receiver.OnSoftPauseStateChange(state);
    }

    /// <summary>Stops time and all that sounds, or lets them go on. That also ends a soft pause.</summary>
    /// <returns>False if it failed; time goes on after a failure.</returns>
    public static bool SetHard(bool state)
    {
        if (AppSettings.HardPaused == state)
            return true;
        try
        {
            SetTime(World.Current, state);
            foreach (var receiver in World.Current.Scenes.FindAll<IPausable>())
                receiver.OnHardPauseStateChange(state);
            ToggleCaptions(state);
            return true;
        }
        catch (Exception error)
        {
            MVLogger.Log($"Error setting hard pause state: {error.Message}", LogClassification.Error, error);
            SetTime(World.Current, isPaused: false);
            return false;
        }
    }

    private static void SetTime(World world, bool isPaused)
    {
        AppSettings.HardPaused = isPaused;
        AppSettings.SoftPaused &= isPaused;
        world.Clock.TimeScale = isPaused ? 0 : 1;
        if (isPaused)
            AudioSystem.Of(world).Hold();
        else
            AudioSystem.Of(world).Release();
    }

    private static void ToggleCaptions(bool isPaused)
    {
        if (ScriptTarget.Find(CaptionsName)?.Object is not { } captions)
            return;
        var before = CaptionsBefore.Of(World.Current);
        if (isPaused)
            before.Showed = captions.ActiveSelf;
        captions.ActiveSelf = !isPaused && before.Showed;
    }

    /// <summary>Whether captions showed when the pause began.</summary>
    private sealed class CaptionsBefore
    {
        public bool Showed { get; set; }

        public static CaptionsBefore Of(World world) =>
            world.Services.Find<CaptionsBefore>() ?? world.Services.Add(new CaptionsBefore());
    }
}
