namespace Mirevo.Voice.Recognition;

/// <content>Who speaks to somebody looks at them, and not for a button: a service that was lost comes back by itself.</content>
public sealed partial class SpeechRecognitionManager
{
    /// <summary>Seconds between two tries.</summary>
    private const float TimeBetweenTries = 4;

    /// <summary>Seconds before the first one.</summary>
    private const float ShortestLoss = 1;

    private Task _returning = Task.CompletedTask;
    private float _sinceTry;

    /// <summary>The service failed while somebody wanted to be heard, and nobody stopped since.</summary>
    private bool _isMissed;

    private void ReturnIfMissed()
    {
        _sinceTry = _isMissed && _returning.IsCompleted ? _sinceTry + World.Clock.UnscaledDelta : 0;
        if (_sinceTry < TimeBetweenTries || IsLanguageUnknown)
            return;
        _sinceTry = 0;
        _returning = ReturnAsync();
    }

    /// <summary>The same as <see cref="Retry"/>, but without a loading sign, and without a word if it fails again.</summary>
    private async Task ReturnAsync()
    {
        bool keepsTake = KeepFullRecording;
        _isWanted = true;
        await Listen(static () => { }, isQuiet: true);
        if (_isWanted)
            KeepFullRecording = keepsTake;
    }
}
