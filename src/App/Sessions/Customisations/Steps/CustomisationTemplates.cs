using Mirevo.StepGraph;

namespace Mirevo.Sessions.Customisations.Steps;

/// <summary>The choice between the customisations of the unit.</summary>
public sealed class CustomisationsSelectionTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<CustomisationsSelectionSequence>();
}

/// <summary>The values of the roleplay that was chosen.</summary>
public sealed class GetRoleplayCustomisationDataTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<GetRoleplayCustomisationData>();
}

/// <summary>Whether this application is new enough for the customisation.</summary>
public sealed class CustomisationMinVersionCheckTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<CustomisationMinVersionCheckSequence>();
}
