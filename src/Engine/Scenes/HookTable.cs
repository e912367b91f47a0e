using System.Collections.Concurrent;
using System.Reflection;

namespace Mirevo.Engine.Scenes;

/// <summary>The frame phases a component takes part in.</summary>
[Flags]
internal enum Hooks
{
    None = 0,
    Start = 1,
    PhysicsStep = 2,
    Update = 4,
    LateUpdate = 8,
}

/// <summary>Which hooks each type overrides, so that the others are never called.</summary>
internal static class HookTable
{
    private static readonly ConcurrentDictionary<Type, Hooks> _known = new();

    public static Hooks Of(Type type) => _known.GetOrAdd(type, static type =>
        Overrides(type, "OnStart", Hooks.Start)
        | Overrides(type, "PhysicsStep", Hooks.PhysicsStep)
        | Overrides(type, "Update", Hooks.Update)
        | Overrides(type, "LateUpdate", Hooks.LateUpdate));

    private static Hooks Overrides(Type type, string name, Hooks hook)
    {
        var method = type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes);
        return method?.DeclaringType == typeof(Component) ? Hooks.None : hook;
    }
}
