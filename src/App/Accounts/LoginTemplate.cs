using Mirevo.StepGraph;

namespace Mirevo.Accounts;

/// <summary>A form for e-mail address and password.</summary>
public sealed class LoginTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<LoginSequence>();
}
