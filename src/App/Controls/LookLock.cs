using Mirevo.Engine;

namespace Mirevo.Controls;

/// <summary>Keeps the learner from looking around for as long as anybody wants it, whatever the view allows.</summary>
public sealed class LookLock
{
    private readonly HashSet<Holder> _holders = [];

    public static LookLock Of(World world) => world.Services.Find<LookLock>() ?? world.Services.Add(new LookLock());

    public bool IsHeld => _holders.Count > 0;

    /// <summary>Until the result is disposed.</summary>
    public IDisposable Hold()
    {
        var holder = new Holder(this);
        _holders.Add(holder);
        return holder;
    }

    private sealed class Holder(LookLock owner) : IDisposable
    {
        public void Dispose() => owner._holders.Remove(this);
    }
}
