/*
 * Keeps a set of holders and locks the user interface while at least one of them has no lift on
 * it. Hold adds a holder, Lift suspends those present at that moment, and disposing either result
 * takes it back. These changes all end in Apply, which must run after them because the interface
 * stores a copy of the outcome. The cool-down is separate and does not affect IsHeld.
 */
using Mirevo.Engine;

namespace Mirevo.Controls;

/// <summary>Holds presses off for as long as anybody wants it.</summary>
internal sealed class PressLock(World world)
{
    private const float CoolDownSeconds = 0.2f;

    private readonly HashSet<Holder> _holders = [];
    private double _coolDownEnd;

    public bool IsHeld => _holders.Any(static holder => holder.Lifts == 0);

    /// <summary>A button handles a press right now.</summary>
    public bool IsClicking { get; set; }

    public bool IsCoolingDown => world.Clock.UnscaledTime < _coolDownEnd;

    public void StartCoolDown() => _coolDownEnd = world.Clock.UnscaledTime + CoolDownSeconds;

    public IDisposable Hold()
    {
        var holder = new Holder(this);
        _holders.Add(holder);
        Apply();
        return holder;
    }

    public IDisposable Lift()
    {
        // The copy leaves out later holders: with A held, a lift unlocks, but a new hold B locks
        // again.
        var lift = new Lifted(this, [.. _holders]);
        Apply();
        return lift;
    }

    private void Apply() => UserInterface.Of(world).IsLocked = IsHeld;

    private sealed class Holder(PressLock owner) : IDisposable
    {
        /// <summary>How many keep it from counting.</summary>
        public int Lifts { get; set; }

        public void Dispose()
        {
            owner._holders.Remove(this);
            owner.Apply();
        }
    }

    private sealed class Lifted : IDisposable
    {
        private readonly PressLock _owner;
        private Holder[] _holders;

        public Lifted(PressLock owner, Holder[] holders)
        {
            (_owner, _holders) = (owner, holders);
            foreach (var holder in holders)
                holder.Lifts++;
        }

        public void Dispose()
        {
            foreach (var holder in _holders)
                holder.Lifts--;
            // Emptied so that a second Dispose cannot lower the counts twice.
            _holders = [];
            _owner.Apply();
        }
    }
}
