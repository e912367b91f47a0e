using System.Diagnostics.CodeAnalysis;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Speaking;

/// <summary>What happens during a line, taken one after the other when it is due.</summary>
internal sealed class Cues<T>(List<T> items) where T : class, ITimed
{
    private int _next;

    /// <summary>Leaves out what is over by then. If nothing follows, the last one is due again.</summary>
    public void Skip(float time) => _next = Math.Min(CountUntil(time), Math.Max(0, items.Count - 1));

    /// <summary>Leaves out what is over by then, but not what goes on.</summary>
    public void SkipToLatest(float time) => _next = Math.Max(0, CountUntil(time) - 1);

    public bool TryTake(float time, [NotNullWhen(true)] out T? item)
    {
        item = _next < items.Count && items[_next].TimeCode <= time ? items[_next++] : null;
        return item is not null;
    }

    private int CountUntil(float time) => items.TakeWhile(item => item.TimeCode <= time).Count();
}
