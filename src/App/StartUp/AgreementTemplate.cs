using Mirevo.StepGraph;

namespace Mirevo.StartUp;

/// <summary>The dialog of an agreement, which its node gives.</summary>
public sealed class AgreementTemplate : StepTemplate
{
    internal Agreement? Agreement { get; init; }

    public override void Build(SceneObject root) => root.Add(new AgreementAcceptanceSequence(Agreement));
}
