using Mirevo.StepGraph.Nodes;

namespace Mirevo.Sessions.Branching;

/// <summary>Asks in which room the learner is, if the unit lets that be chosen.</summary>
public sealed class SceneIdInStateBranchNode : TwoWayNode
{
    private const string SceneID = "sceneID";

    /// <summary>May hold placeholders.</summary>
    public string EnvironmentID { get; set; } = "";

    protected override bool Decide() =>
        ScenarioManager.Instance?.CurrentSession?.GetState(SceneID) == StateManagement.GetStateString(EnvironmentID);
}
