using Mirevo.Engine;

namespace Mirevo.StepGraph.Shortcuts;

/// <summary>While a unit plays, the learner can go on, go back or skip with keys, gamepad and controllers.</summary>
public sealed class ShortcutController : Component
{
    /// <summary>Whoever plays something listens as long as it does.</summary>
    public static event Action<ControlEvent>? OnShortcutRequest
    {
        add => Requests.Of(World.Current).Made += value;
        remove => Requests.Of(World.Current).Made -= value;
    }

    /// <summary>The learner asked for it, with whatever button or key.</summary>
    public static void RequestShortcut(ControlEvent control)
    {
        MVLogger.Log($"Shortcut Requested: {control}");
        Requests.Of(World.Current).Raise(control);
    }

    private sealed class Requests
    {
        public event Action<ControlEvent>? Made;

        public static Requests Of(World world) => world.Services.Find<Requests>() ?? world.Services.Add(new Requests());

        public void Raise(ControlEvent control) => Made?.Invoke(control);
    }
}
