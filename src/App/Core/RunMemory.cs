using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>What has happened since the application started, even if its first scene is built anew.</summary>
public sealed class RunMemory
{
    private readonly HashSet<string> _done = [];

    public static RunMemory Current => World.Current.Services.Get<RunMemory>();

    /// <summary>How often a unit was started or continued.</summary>
    public int UnitLaunches { get; set; }

    /// <summary>Asked by whatever is to happen only once.</summary>
    public bool Knows(string name) => _done.Contains(name);

    public void Note(string name) => _done.Add(name);
}
