using Mirevo.Engine;
using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Gaze;

/// <summary>
/// Something that can be looked at by name: a ball around its object. <see cref="GazeTracking"/> measures how long the
/// learner looks at it.
/// </summary>
public sealed class MVGazeTarget : Component
{
    /// <summary>The kind of target; people's eyes have <see cref="GazeTracking.EyesID"/>.</summary>
    public string ID { get; set; } = GazeTracking.EyesID;

    /// <summary>Radius in metres where the headset sees what the eyes do.</summary>
    public float MinSize { get; set; } = 0.07f;

    /// <summary>Radius in metres otherwise.</summary>
    public float MaxSize { get; set; } = 0.26f;

    /// <summary>Seconds that the learner has looked here since tracking began.</summary>
    public float GazeTimer { get; private set; }

    /// <summary>The learner looks here now.</summary>
    public bool RayOver { get; internal set; }

    public float Size => AppSettings.Features.EyeTracking ? MinSize : MaxSize;

    public Vector3 Position => Transform.Position;

    /// <summary>Whose it is, and what: "Grace_eyes".</summary>
    public string FullPath => Object.FindInParents<Avatars.Avatar>(inactive: true) is { } owner ? $"{owner.Object.Name}_{ID}" : ID;

    /// <summary>All that exist, in the order in which they came, also those switched off.</summary>
    public static IReadOnlyList<MVGazeTarget> GazeTargets => Registry.Of(World.Current).Targets;

    public void ResetTimers() => GazeTimer = 0;

    public void SetMaxSize(float size) => MaxSize = size;

    /// <summary>A cube as wide as the target's radius reaches into the picture.</summary>
    public bool IsVisibleFromCamera(Camera camera) =>
        camera.Sees(new Bounds(Position - new Vector3(Size), Position + new Vector3(Size)));

    protected override void OnCreate() => Registry.Of(World).Targets.Add(this);

    protected override void OnDestroy() => Registry.Of(World).Targets.Remove(this);

    protected override void Update()
    {
        if (RayOver && Registry.Of(World).TimersEnabled)
            GazeTimer += World.Clock.Delta;
    }

    /// <summary>The targets of a world, and whether looks are timed: one switch for all who measure.</summary>
    internal sealed class Registry
    {
        public List<MVGazeTarget> Targets { get; } = [];

        public bool TimersEnabled { get; set; }

        public static Registry Of(World world) => world.Services.Find<Registry>() ?? world.Services.Add(new Registry());
    }
}
