using Mirevo.StepGraph;

namespace Mirevo.Roleplay.Settings;

/// <summary>What learners settle before a free talk.</summary>
public sealed class RoleplaySettingsTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<RoleplaySettingsSequence>();
}
