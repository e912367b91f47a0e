using Mirevo.StepGraph;

namespace Mirevo.Sessions.State;

/// <summary>Works on the session of the unit, and goes on at once.</summary>
public abstract class SessionNode : StepNode
{
    public override void OnEnter()
    {
        base.OnEnter();
        if (ScenarioManager.Instance is not { CurrentSession: { } session } manager)
        {
            Halt("needs a session.");
            return;
        }
        Work(session);
        if (IsKept)
            manager.SaveCurrentSessionToLocalStorage();
        OnExit("exit");
    }

    /// <summary>Whoever continues the unit later finds what the step did. Otherwise the next checkpoint keeps it.</summary>
    protected virtual bool IsKept => true;

    protected abstract void Work(Session session);
}
