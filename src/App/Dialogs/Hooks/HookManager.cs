namespace Mirevo.Dialogs.Hooks;

/// <summary>Holds the hooks of the unit that plays.</summary>
public sealed class HookManager : Singleton<HookManager>
{
    public void Init(Template hooks)
    {
        Scenegraph.DestroyImmediateChildren(Object);
        hooks.Instantiate(Object);
    }
}
