using Mirevo.Engine.Audio;
using Mirevo.Sessions.Scripts;

namespace Mirevo.SceneStaging.Components;

/// <summary>What the names in fields stand for.</summary>
internal interface INamedThings
{
    /// <param name="type">The object itself, its transform, or one of its components.</param>
    object? FindObject(string name, Type type);

    AudioClip? FindSound(string name);

    /// <param name="name">A reference of a file.</param>
    object? FindFile(string name, Type type);

    void Run(IReadOnlyList<Trigger> triggers, object? handed);
}
