using Mirevo.Engine;
using Mirevo.Engine.Audio;

namespace Mirevo.Core;

/// <summary>Holds the experience, softly or with all that moves, and tells every <see cref="IPausable"/>.</summary>
public static class PauseControl
{
    private const string CaptionsName = "CaptionsUI";

    private static ILearnerBody? Learner => World.Current.Scenes.Find<ILearnerBody>();

    /// <summary>A panel opens over the experience (true) or closes. What belongs to the learner's own body goes on.</summary>
    public static void SetSoft(bool state)
    {
        var memory = Memory.Of(World.Current);
        // A hard pause that ended over an open panel has ended the soft one, too, without telling anybody.
        bool isStillHeld = !state && memory.HoldsSteps;
        if (AppSettings.SoftPaused == state && !isStillHeld)
            return;
        (AppSettings.SoftPaused, memory.HoldsSteps) = (state, state);
        var body = Learner?.Embodied;
        var failures = TellAll(receiver => receiver.OnSoftPauseStateChange(state), receiver => IsPartOf(body, receiver));
        foreach (var failure in failures)
            MVLogger.Log($"Error setting soft pause state: {failure.Message}", LogClassification.Error, failure);
    }

    /// <summary>Stops time and all that sounds, or lets them go on. That also ends a soft pause.</summary>
    /// <param name="showsHands">With a headset the learner gets plain hands to point with.</param>
    /// <returns>
    /// False if it failed somewhere. Time goes on after a failure, but the pause still counts as begun, so that the next
    /// request ends it for everybody who heard of it.
    /// </returns>
    public static bool SetHard(bool state, bool showsHands = true)
    {
        if (AppSettings.HardPaused == state)
            return true;
        var world = World.Current;
        AppSettings.HardPaused = state;
        AppSettings.SoftPaused &= state;
        List<Exception> failures =
        [
            .. Try(() => Learner?.OnHardPauseStateChange(state, showsHands)),
            .. Try(() => HoldSounds(world, state)),
            .. TellAll(receiver => receiver.OnHardPauseStateChange(state)),
            .. Try(() => ToggleCaptions(state)),
        ];
        foreach (var failure in failures)
            MVLogger.Log($"Error setting hard pause state: {failure.Message}", LogClassification.Error, failure);
        world.Clock.TimeScale = state && failures.Count == 0 ? 0 : 1;
        return failures.Count == 0;
    }

    private static void HoldSounds(World world, bool state)
    {
        if (state)
            AudioSystem.Of(world).Hold();
        else
            AudioSystem.Of(world).Release();
    }

    /// <summary>One that throws keeps no other from hearing.</summary>
    private static List<Exception> TellAll(Action<IPausable> tell, Predicate<IPausable>? isLeftOut = null) =>
        [.. World.Current.Scenes.FindAll<IPausable>().Where(one => isLeftOut?.Invoke(one) != true).SelectMany(one => Try(() => tell(one)))];

    private static Exception[] Try(Action step)
    {
        try
        {
            step();
            return [];
        }
        catch (Exception error)
        {
            return [error];
        }
    }

    private static bool IsPartOf(SceneObject? body, IPausable receiver)
    {
        var item = body is null ? null : (receiver as Component)?.Object;
        while (item is not null && item != body)
            item = item.Parent;
        return item is not null;
    }

    /// <summary>Keeps hold of them: a change of rooms meanwhile forgets all names of what is switched off.</summary>
    private static void ToggleCaptions(bool isPaused)
    {
        var memory = Memory.Of(World.Current);
        if (isPaused)
            memory.HiddenCaptions = ScriptTarget.Find(CaptionsName)?.Object is { ActiveSelf: true } captions ? captions : null;
        if (memory.HiddenCaptions is { } hidden && hidden.Exists())
            hidden.ActiveSelf = !isPaused;
    }

    private sealed class Memory
    {
        /// <summary>Receivers were told of a soft pause, and not yet of its end.</summary>
        public bool HoldsSteps { get; set; }

        /// <summary>Those that showed when the hard pause began.</summary>
        public SceneObject? HiddenCaptions { get; set; }

        public static Memory Of(World world) => world.Services.Find<Memory>() ?? world.Services.Add(new Memory());
    }
}
