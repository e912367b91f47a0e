using Mirevo.Engine;
using Mirevo.Engine.Audio;

namespace Mirevo.Core;

/// <summary>
/// The experience pauses while anybody has one of these that is on. So a pause lasts as long as what it is for: it ends when that is
/// closed, left or destroyed, and ends nobody else's.
/// </summary>
public sealed class PauseHold : Component
{
    public enum Kinds
    {
        /// <summary>Lines, gaze and countdowns wait. Time goes on.</summary>
        Soft,

        /// <summary>Time and all that sounds stand still, too.</summary>
        Hard,

        /// <summary>The learner has the word: whatever holds softly holds hard meanwhile, so that nothing counts that is meant for a panel.</summary>
        Turn,
    }

    public Kinds Kind { get; init; }

    protected override void OnEnable() => Count(1);

    protected override void OnDisable() => Count(-1);

    private void Count(int more)
    {
        var state = World.Services.Get<SettingsState>();
        var (wasSoft, wasHard) = (state.SoftPaused, state.HardPaused);
        state.PauseHolds[(int)Kind] += more;
        var (isSoft, isHard) = (state.SoftPaused, state.HardPaused);
        if (wasHard && !isHard)
            SetHard(false);
        if (isSoft != wasSoft)
            TellAll(receiver => receiver.OnSoftPauseStateChange(isSoft));
        if (isHard && !wasHard)
            SetHard(true);
    }

    private void SetHard(bool state)
    {
        World.Clock.TimeScale = state ? 0 : 1;
        if (state)
            AudioSystem.Of(World).Hold();
        else
            AudioSystem.Of(World).Release();
        TellAll(receiver => receiver.OnHardPauseStateChange(state));
    }

    /// <summary>One that throws keeps no other from hearing.</summary>
    private void TellAll(Action<IPausable> tell)
    {
        foreach (var receiver in World.Scenes.FindAll<IPausable>())
        {
            try
            {
                tell(receiver);
            }
            catch (Exception error)
            {
                MVLogger.Log($"Error setting pause state: {error.Message}", LogClassification.Error, error);
            }
        }
    }
}
