using Mirevo.StepGraph;

namespace Mirevo.StartUp;

/// <summary>The logo.</summary>
public sealed class LogoTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<LogoSequence>();
}

/// <summary>News for this deployment and build.</summary>
public sealed class NotificationPopupTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<NotificationPopupSequence>();
}

/// <summary>The question for the microphone.</summary>
public sealed class PermissionCheckTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<PermissionCheckSequence>();
}

/// <summary>The warning that there is no network.</summary>
public sealed class InternetCheckTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<InternetCheckSequence>();
}

/// <summary>How to use the controllers of a headset.</summary>
public sealed class ControllerTutorialTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<ControllerTutorialSequence>();
}
