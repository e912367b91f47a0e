using Mirevo.Activities.Answers;

namespace Mirevo.Activities.Teleprompter;

/// <summary>Scrolls a text while the learner speaks. The next answer goes on where the last one ended.</summary>
public sealed class TVAutocue : Component
{
    public required ScrollView ScrollView { get; init; }

    /// <summary>Speeds are shares of the whole text in a second.</summary>
    public float MinSpeed { get; init; } = 0.005f;

    public float MaxSpeed { get; init; } = 0.01f;

    public float DefaultSpeed { get; init; } = 0.003f;

    /// <summary>By how much one command changes the speed.</summary>
    public float SpeedChange { get; init; } = 0.001f;

    public bool AutoScroll { get; private set; }

    public float CurrentSpeed { get; private set; }

    /// <summary>1 at the top of the text, 0 at its end.</summary>
    public float ScrollPos { get; private set; } = 1;

    public void StartAutoScrolling() => AutoScroll = true;

    public void StopAutoScrolling() => AutoScroll = false;

    public void SpeedUp()
    {
        if (CurrentSpeed < MaxSpeed)
            CurrentSpeed += SpeedChange;
    }

    public void SlowDown()
    {
        if (CurrentSpeed > MinSpeed)
            CurrentSpeed -= SpeedChange;
    }

    /// <summary>Others than "up" and "down" are not for this.</summary>
    public void ProcessControllerCommand(string command)
    {
        if (command == AutocueController.Up)
            SpeedUp();
        else if (command == AutocueController.Down)
            SlowDown();
    }

    protected override void OnCreate() => CurrentSpeed = DefaultSpeed;

    protected override void OnEnable()
    {
        RecordingSequence.RecordingStarted += StartAutoScrolling;
        RecordingSequence.RecordingStopped += StopAutoScrolling;
        AutocueController.ControllerCommand += ProcessControllerCommand;
    }

    protected override void OnDisable()
    {
        RecordingSequence.RecordingStarted -= StartAutoScrolling;
        RecordingSequence.RecordingStopped -= StopAutoScrolling;
        AutocueController.ControllerCommand -= ProcessControllerCommand;
    }

    protected override void Update()
    {
        if (!AutoScroll || AppSettings.SoftPaused)
            return;
        ScrollPos = Math.Clamp(ScrollPos - World.Clock.Delta * CurrentSpeed, 0, 1);
        ScrollView.NormalisedPosition = ScrollPos;
    }
}
