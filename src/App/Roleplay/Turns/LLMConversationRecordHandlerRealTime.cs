using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Roleplay.Turns;

/// <summary>The learner speaks at once, and has done when they fall silent.</summary>
public sealed class LLMConversationRecordHandlerRealTime : RecordHandler
{
    /// <summary>Seconds of silence that end the turn.</summary>
    private const double MaxSilence = 2;

    /// <summary>Seconds of silence from which on the microphone is asked, too: recognition may be late.</summary>
    private const double GracePeriod = 0.75 * MaxSilence;

    /// <summary>Seconds without a word after which whatever is loud is the room.</summary>
    private const double LongestDelay = 6;

    /// <summary>The same for what sounds like a voice. On a busy computer, all words of a long sentence come late and at once.</summary>
    private const double LongestPhrase = 30;

    /// <summary>Seconds for which the learner's turn waits for what is read aloud.</summary>
    private const double LongestRemark = 5;

    private const int BaselineSampleSize = 30;
    private const int MinBaselineSamples = 3;

    /// <summary>The share of the usual loudness that still counts as speaking.</summary>
    private const float BaselineThreshold = 0.5f;

    private readonly Queue<float> _baselineSamples = new();
    private double _silence;
    private double _wordless;
    private bool _hasSpoken;

    protected override bool BeginsWithWords => true;

    /// <summary>Whoever presses the button may have said their last word a moment ago.</summary>
    protected override float SilenceAtEnd => _silence > GracePeriod ? (float)GracePeriod : 0;

    private static float MicLevel => MVMicrophone.Instance?.AverageMicLevel ?? 0;

    /// <summary>What is read aloud is not the learner's answer.</summary>
    protected override IEnumerator WaitForStartCR()
    {
        double patience = World.Clock.UnscaledTime + LongestRemark;
        yield return Wait.Until(() => ScreenReaderManager.Instance is not { IsReading: true } || IsOver || World.Clock.UnscaledTime >= patience);
    }

    protected override IEnumerator ListenCR()
    {
        while (!TakePress() && !IsOver && !(_hasSpoken && IsSilenceOver()))
            yield return null;
    }

    protected override void Hear()
    {
        (_hasSpoken, _silence, _wordless) = (true, 0, 0);
        _baselineSamples.Enqueue(MicLevel);
        if (_baselineSamples.Count > BaselineSampleSize)
            _baselineSamples.Dequeue();
    }

    /// <summary>Time without a microphone is no silence.</summary>
    private bool IsSilenceOver()
    {
        if (MVMicrophone.Instance is { MicrophoneAccessError: true })
            return false;
        _wordless += World.Clock.Delta;
        if (_wordless < LongestPhrase && SpeechRecognitionManager.Instance is { IsInPhrase: true })
            return false;
        _silence += World.Clock.Delta;
        double measured = _silence;
        // Words that are understood late may all have come with silence.
        bool isAudible = _wordless < LongestDelay
            && _baselineSamples.Count >= MinBaselineSamples
            && MVMicrophone.Instance is { NoSignalDetected: false }
            && MicLevel >= BaselineThreshold * _baselineSamples.Average();
        if (measured >= GracePeriod && isAudible)
            _silence = 0;
        return measured >= MaxSilence - 1e-6;
    }
}
