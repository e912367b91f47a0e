using System.Collections.Frozen;

namespace Mirevo.StepGraph.Files;

/// <summary>The classes that authored files may name, found by their base class.</summary>
internal static class Kinds<T> where T : class
{
    private static readonly FrozenDictionary<string, Type> _types = typeof(T).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract && type.GetConstructor(Type.EmptyTypes) is not null)
        .ToFrozenDictionary(static type => type.Name);

    public static IEnumerable<string> Names => _types.Keys;

    /// <summary>A new object of the class, or null if there is none of this name.</summary>
    public static T? Make(string name) =>
        _types.TryGetValue(name, out var type) ? (T)Activator.CreateInstance(type)! : null;
}
