using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>What has happened since the application started, even if its first scene is built anew.</summary>
public sealed class RunMemory
{
    private readonly Dictionary<string, int> _times = [];

    public static RunMemory Current => World.Current.Services.Get<RunMemory>();

    /// <summary>Asked by whatever is to happen only once.</summary>
    public bool Knows(string name) => _times.ContainsKey(name);

    /// <summary>How often it happened.</summary>
    public int TimesOf(string name) => _times.GetValueOrDefault(name);

    public void Note(string name) => _times[name] = TimesOf(name) + 1;
}
