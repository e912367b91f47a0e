using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Components;

/// <summary>Holds the hooks of the unit that plays, and what else it puts into its scenes.</summary>
public sealed class HookManager : Singleton<HookManager>
{
    private Scenario? _unit;
    private Installation? _installation;

    public void Init(Template hooks)
    {
        Scenegraph.DestroyImmediateChildren(Object);
        hooks.Instantiate(Object);
    }

    /// <summary>Begins what can begin now of the unit's components.</summary>
    public void Install(Scenario? unit)
    {
        if (!ReferenceEquals(_unit, unit))
        {
            Clear();
            if (unit is { Components.Count: > 0 })
                Init(new Template(unit.ID, root => _installation = root.Add(new Installation(unit.Components, unit.ID))));
            _unit = unit;
        }
        _installation?.Install();
    }

    public void Clear()
    {
        Scenegraph.DestroyImmediateChildren(Object);
        (_unit, _installation) = (null, null);
    }
}
