using Mirevo.Menus.Hub;

namespace Mirevo.Menus.Behaviours;

/// <summary>Does something each time the learner closes what the application had opened.</summary>
public sealed class OnCloseApplicationUITrigger : Component
{
    public required Action Trigger { get; init; }

    protected override void OnEnable() => ApplicationUI.Instance?.OnCloseUI += Trigger;

    protected override void OnDisable() => ApplicationUI.Instance?.OnCloseUI -= Trigger;
}
