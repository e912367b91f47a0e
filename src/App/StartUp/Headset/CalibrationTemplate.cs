using Mirevo.StepGraph;

namespace Mirevo.StartUp.Headset;

/// <summary>Measures learners with a headset, so that their body fits.</summary>
public sealed class CalibrationTemplate : StepTemplate
{
    /// <summary>From the reach of somebody's arms to the height of their eyes.</summary>
    public float HeightScaleFudge { get; set; } = 0.93f;

    public override void Build(SceneObject root) => root.Add(new CalibrationSequence { HeightScaleFudge = HeightScaleFudge });
}
