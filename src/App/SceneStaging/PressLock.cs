using Mirevo.Engine;
using Mirevo.Engine.UI;

namespace Mirevo.SceneStaging;

/// <summary>Holds presses off for as long as anybody wants it.</summary>
internal sealed class PressLock(World world)
{
    private readonly HashSet<Holder> _holders = [];

    public bool IsHeld => _holders.Count > 0;

    public static PressLock Of(World world) => world.Services.Find<PressLock>() ?? world.Services.Add(new PressLock(world));

    public IDisposable Hold()
    {
        var holder = new Holder(this);
        _holders.Add(holder);
        Apply();
        return holder;
    }

    private void Apply() => UserInterface.Of(world).IsLocked = IsHeld;

    private sealed class Holder(PressLock owner) : IDisposable
    {
        public void Dispose()
        {
            owner._holders.Remove(this);
            owner.Apply();
        }
    }
}
