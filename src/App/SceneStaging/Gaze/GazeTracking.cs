using Mirevo.SceneStaging.Rig;

namespace Mirevo.SceneStaging.Gaze;

/// <summary>
/// Tells what the learner looks at, and for how long. All who measure share one switch: each start begins at 0 for
/// everybody.
/// </summary>
public sealed class GazeTracking : Singleton<GazeTracking>, ITracker
{
    public const string EyesID = "eyes";

    /// <summary>Metres; what is nearer belongs to the learner's own body.</summary>
    private const float Nearest = 0.4f;

    /// <summary>What the learner looks at; null for nothing in particular.</summary>
    public MVGazeTarget? CurrentTarget { get; private set; }

    public bool Timing => MVGazeTarget.Registry.Of(World).TimersEnabled;

    /// <summary>Seconds spent on the targets of a kind.</summary>
    /// <param name="matchExactID">False also counts ids that contain it.</param>
    public static float SumGazeTimeForTargets(string id, bool matchExactID) =>
        Find(id, matchExactID).Sum(static target => target.GazeTimer);

    public static int CountGazeTargetsWithMinGazeTime(string id, float minGazeTime, bool matchExactID) =>
        Find(id, matchExactID).Count(target => target.GazeTimer >= minGazeTime);

    public static int CountActiveGazeTargetsOfID(string id, bool matchExactID) =>
        Find(id, matchExactID).Count(static target => target.Object.ActiveInTree);

    /// <summary>Seconds for each <see cref="MVGazeTarget.FullPath"/>; null without a headset.</summary>
    public static Dictionary<string, float>? GetTargets() => Sum(MVGazeTarget.GazeTargets);

    /// <param name="id">The kind of targets, exactly.</param>
    public static Dictionary<string, float>? GetTargets(string id) => Sum(Find(id, matchExactID: true));

    /// <summary>The longest first; empty without a headset.</summary>
    public static List<(string Path, float Seconds)> GetOrderedTargetTimings() => AppSettings.Features.VR
        ? [.. MVGazeTarget.GazeTargets.Select(static target => (target.FullPath, target.GazeTimer)).OrderByDescending(static item => item.GazeTimer)]
        : [];

    public bool HasEyeContact() => CurrentTarget is { ID: EyesID };

    public void StartTracking()
    {
        foreach (var target in MVGazeTarget.GazeTargets)
        {
            target.ResetTimers();
            target.RayOver = false;
        }
        MVGazeTarget.Registry.Of(World).TimersEnabled = true;
    }

    /// <summary>From 0, as <see cref="StartTracking"/>.</summary>
    public void ResumeTracking() => StartTracking();

    public void PauseTracking() => MVGazeTarget.Registry.Of(World).TimersEnabled = false;

    public void StopTracking() => PauseTracking();

    protected override void Update()
    {
        if (PlayerRigManager.Instance?.ActiveRig?.EyeTransform is not { } eyes)
            return;
        CurrentTarget = null;
        foreach (var target in MVGazeTarget.Registry.Of(World).Targets)
        {
            var way = target.Position - eyes.Position;
            target.RayOver = Vector3.Cross(eyes.Forward, way).Length() < target.Size && way.Length() > Nearest;
            if (target.RayOver)
                CurrentTarget = target;
        }
    }

    private static IEnumerable<MVGazeTarget> Find(string id, bool matchExactID) => MVGazeTarget.GazeTargets.Where(
        target => matchExactID ? target.ID == id : target.ID.Contains(id, StringComparison.Ordinal));

    private static Dictionary<string, float>? Sum(IEnumerable<MVGazeTarget> targets) => AppSettings.Features.VR
        ? targets.GroupBy(static target => target.FullPath)
            .ToDictionary(static group => group.Key, static group => group.Sum(static target => target.GazeTimer))
        : null;
}
