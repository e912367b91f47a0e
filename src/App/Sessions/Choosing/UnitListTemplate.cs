using Mirevo.Engine.Scenes;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Choosing;

/// <summary>A plain list of all units. What the learner chooses is ready to be started afterwards.</summary>
public sealed class UnitListTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<UnitListSequence>();
}
