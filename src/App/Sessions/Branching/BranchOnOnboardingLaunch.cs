using Mirevo.StepGraph;

namespace Mirevo.Sessions.Branching;

/// <summary>Parts those who chose the onboarding from those who get it before the unit that they chose.</summary>
public sealed class BranchOnOnboardingLaunch : StepNode
{
    private const string AutoLaunch = "autoLaunch";
    private const string ManualLaunch = "manualLaunch";

    public override IEnumerable<string> Outputs => [AutoLaunch, ManualLaunch];

    public override void OnEnter()
    {
        base.OnEnter();
        OnExit(ScenarioManager.Instance?.IsCurrentlyRunningPreOnboarding() == true ? AutoLaunch : ManualLaunch);
    }
}
