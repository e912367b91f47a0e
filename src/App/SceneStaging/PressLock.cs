/*
 * Keeps the interface locked while at least one holder is in the set; each hold and each release
 * writes that state anew, whereas the cool-down is only a time that callers have to ask about.
 */
using Mirevo.Engine;

namespace Mirevo.SceneStaging;

/// <summary>Holds presses off for as long as anybody wants it.</summary>
internal sealed class PressLock(World world)
{
    private const float CoolDownSeconds = 0.2f;

    private readonly HashSet<Holder> _holders = [];
    private double _coolDownEnd;

    public bool IsHeld => _holders.Count > 0;

    /// <summary>A button handles a press right now.</summary>
    public bool IsClicking { get; set; }

    public bool IsCoolingDown => world.Clock.UnscaledTime < _coolDownEnd;

    public void StartCoolDown() => _coolDownEnd = world.Clock.UnscaledTime + CoolDownSeconds;

    /// <summary>
    /// With two holds, disposing one leaves the interface locked; disposing the same one twice
    /// changes nothing.
    /// </summary>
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
