using System.Globalization;
using Mirevo.Engine;

namespace Mirevo.Voice.Recognition;

public enum RecognitionState
{
    Idle,
    Initializing,

    /// <summary>A turn is being opened.</summary>
    Connecting,
    Ready,
    Recording,
    Paused,
    Processing,
    Stopping,
    Trimming,
    Error,

    /// <summary>The service has all that was said.</summary>
    Stopped,
}

/// <summary>A change of state, for developers who look for the reason of a failure.</summary>
public sealed record StateTransition(
    RecognitionState FromState, RecognitionState ToState, DateTime Timestamp, string? Reason, bool WasForced)
{
    public override string ToString()
    {
        string reason = string.IsNullOrEmpty(Reason) ? "" : $" ({Reason})";
        string forced = WasForced ? " [FORCED]" : "";
        return string.Create(CultureInfo.InvariantCulture, $"{Timestamp:HH:mm:ss.fff} {FromState} -> {ToState}{forced}{reason}");
    }
}

/// <summary>Knows what a recognition is doing, and refuses steps that make no sense.</summary>
public sealed class RecognitionStateMachine(TimeProvider? time = null)
{
    private const string Area = "RecognitionStateMachine";
    private const int LongestHistory = 100;

    private static readonly Dictionary<RecognitionState, RecognitionState[]> _ways = new()
    {
        [RecognitionState.Idle] = [RecognitionState.Initializing],
        [RecognitionState.Initializing] = [RecognitionState.Connecting, RecognitionState.Ready],
        [RecognitionState.Connecting] = [RecognitionState.Ready, RecognitionState.Recording],
        [RecognitionState.Ready] = [RecognitionState.Idle, RecognitionState.Connecting, RecognitionState.Recording],
        [RecognitionState.Recording] = [RecognitionState.Paused, RecognitionState.Processing, RecognitionState.Stopping],
        [RecognitionState.Paused] = [RecognitionState.Recording, RecognitionState.Stopping],
        [RecognitionState.Processing] = [RecognitionState.Recording, RecognitionState.Stopping],
        [RecognitionState.Stopping] = [RecognitionState.Trimming],
        [RecognitionState.Trimming] = [],
        [RecognitionState.Error] = [RecognitionState.Idle, RecognitionState.Initializing],
        [RecognitionState.Stopped] = [RecognitionState.Idle],
    };

    private readonly List<StateTransition> _history = [];

    /// <summary>With the old and the new state, also when both are the same.</summary>
    public event Action<RecognitionState, RecognitionState>? OnStateChanged;

    public RecognitionState CurrentState { get; private set; }

    /// <summary>The last changes, oldest first.</summary>
    public IReadOnlyList<StateTransition> TransitionHistory => _history;

    /// <returns>False if there is no such way; nothing changed then.</returns>
    public bool Transition(RecognitionState newState, string? reason = null)
    {
        if (!IsValidTransition(CurrentState, newState))
        {
            Log.Warning(Area, $"Invalid transition: {CurrentState} -> {newState}. Reason: {reason ?? "none"}");
            return false;
        }
        Move(newState, reason, isForced: false);
        return true;
    }

    public void ForceState(RecognitionState newState, string reason) => Move(newState, reason, isForced: true);

    /// <summary>Anything can fail or be stopped.</summary>
    private static bool IsValidTransition(RecognitionState from, RecognitionState to) =>
        to == from || to is RecognitionState.Error or RecognitionState.Stopped || _ways[from].Contains(to);

    private void Move(RecognitionState newState, string? reason, bool isForced)
    {
        var now = (time ?? TimeProvider.System).GetUtcNow().UtcDateTime;
        var change = new StateTransition(CurrentState, newState, now, reason, isForced);
        CurrentState = newState;
        _history.Add(change);
        if (_history.Count > LongestHistory)
            _history.RemoveAt(0);
        OnStateChanged?.Invoke(change.FromState, newState);
    }
}
