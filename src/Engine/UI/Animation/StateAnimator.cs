using Mirevo.Engine.Timing;

namespace Mirevo.Engine.UI.Animation;

/// <summary>
/// Leads an interface object through its states by triggers and values. It runs on while game time stands still, and
/// starts anew whenever the object is switched on.
/// </summary>
public sealed class StateAnimator : BoxComponent
{
    private readonly HashSet<string> _triggers = [];
    private readonly Dictionary<string, float> _values = [];
    private AnimatorState? _state;
    private float _time;

    /// <summary>The first is where it starts.</summary>
    public IReadOnlyList<AnimatorState> States { get; init; } = [];

    /// <summary>The name of the current state.</summary>
    public string State => _state?.Name ?? "";

    /// <summary>A clip reached its end; with the name of its state.</summary>
    public Signal<string> Ended { get; } = new();

    /// <summary>A clip passed one of its marks.</summary>
    public Signal<string> Marked { get; } = new();

    public void Play(string state) => Enter(States.FirstOrDefault(known => known.Name == state)
        ?? throw new ArgumentException($"{this} has no state \"{state}\"."));

    /// <summary>Stays set until a state answers to it.</summary>
    public void SetTrigger(string name)
    {
        _triggers.Add(name);
        FollowConditions();
    }

    public void ResetTrigger(string name) => _triggers.Remove(name);

    public bool GetBool(string name) => GetNumber(name) != 0;

    public void SetBool(string name, bool value) => SetNumber(name, value ? 1 : 0);

    public float GetNumber(string name) => _values.GetValueOrDefault(name);

    public void SetNumber(string name, float value)
    {
        _values[name] = value;
        FollowConditions();
        if (_state?.Number == name && _state.Clip is { } clip)
            Show(clip);
    }

    protected override void OnEnable()
    {
        if (States.Count > 0)
            Enter(States[0]);
    }

    protected override void OnDisable()
    {
        _triggers.Clear();
        _values.Clear();
    }

    protected override void Update()
    {
        FollowConditions();
        if (_state is not { Clip: { } clip, Number: null } || _time >= clip.Seconds)
            return;
        var state = _state;
        float before = _time;
        _time = Math.Min(clip.Seconds, _time + World.Clock.UnscaledDelta);
        Show(clip);
        foreach (var (time, name) in clip.Marks)
        {
            if (time > before && time <= _time)
                Marked.Raise(name);
        }
        if (_time == clip.Seconds && _state == state)
            End(state);
    }

    private void End(AnimatorState state)
    {
        if (state.Loops)
            _time = 0;
        Ended.Raise(state.Name);
        if (_state == state && state.Next is { } next)
            Play(next);
    }

    private void FollowConditions()
    {
        if (!IsRunning)
            return;
        foreach (var state in States)
        {
            if (state.From is not null && state.From != State)
                continue;
            bool isCalled = state.Trigger is not null && _triggers.Remove(state.Trigger);
            if (isCalled || (state != _state && state.Condition?.Invoke(this) == true))
            {
                Enter(state);
                return;
            }
        }
    }

    private void Enter(AnimatorState state)
    {
        _state = state;
        _time = 0;
        if (state.Clip is { } clip)
            Show(clip);
    }

    private void Show(Clip clip) => clip.Apply(
        Box, _state!.Number is { } number ? GetNumber(number) : clip.Ease.Apply(clip.Seconds > 0 ? _time / clip.Seconds : 1));
}
