namespace Mirevo.Engine.Scenes;

/// <summary>The components that take part in one frame phase, in the order in which they were enabled.</summary>
internal sealed class HookList(Hooks hook, Action<Component> call)
{
    private readonly List<Component> _components = [];

    public void Add(Component component)
    {
        if ((component.Hooks & hook) == 0 || (component.Listed & hook) != 0)
            return;
        component.Listed |= hook;
        _components.Add(component);
    }

    public void Clear() => _components.Clear();

    /// <summary>Calls every running component once; those enabled meanwhile have their turn in the next frame.</summary>
    public void Run(World world)
    {
        // PERF: what stopped running is dropped here and nowhere else, so switching components costs nothing.
        int count = _components.Count;
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            var component = _components[i];
            if (!component.IsRunning)
            {
                component.Listed &= ~hook;
                continue;
            }
            _components[kept++] = component;
            world.Guard(component, call);
        }
        _components.RemoveRange(kept, count - kept);
    }

    /// <summary>Calls each component once in its life, those included that appear while this runs.</summary>
    public void RunOnce(World world)
    {
        for (int i = 0; i < _components.Count; i++)
        {
            var component = _components[i];
            component.Listed &= ~hook;
            if (!component.IsRunning || component.HasStarted)
                continue;
            component.HasStarted = true;
            world.Guard(component, call);
        }
        _components.Clear();
    }
}
