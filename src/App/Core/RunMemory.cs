using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>What is to happen only once while the application runs, even if its first scene is built anew.</summary>
public sealed class RunMemory
{
    private readonly HashSet<string> _done = [];

    public static RunMemory Current => World.Current.Services.Get<RunMemory>();

    public bool Knows(string name) => _done.Contains(name);

    public void Note(string name) => _done.Add(name);
}
