using Mirevo.SceneStaging.Gaze;
using Mirevo.Voice.Recording;
using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.Analysis.Trackers;

/// <summary>Follows the microphone and tells several times a second how high and how loud the learner speaks.</summary>
public sealed class PitchDetection : Component, ITracker
{
    /// <summary>Samples that are worth measuring, about 40 ms.</summary>
    private const int ShortestPiece = 660;

    /// <summary>A quiet room. Recordings may have perfect silence, which would count for more than all that was said.</summary>
    private const float Silence = -60;

    private readonly List<float> _pitches = [];
    private float[] _piece = [];
    private PitchTracker _tracker = new();
    private MVMicrophone? _microphone;
    private int _lastPosition;

    /// <summary>Hz for each 15 ms, 0 where there was no voice; and decibels, where 0 is as loud as samples can be.</summary>
    public event Action<IReadOnlyList<float>, float>? OnPitchDetected;

    public bool IsRecording => _microphone is not null;

    public void StartTracking()
    {
        if (IsRecording)
            return;
        _microphone = MVMicrophone.Instance;
        if (_microphone is null)
            return;
        _microphone.StartMicrophone();
        _lastPosition = _microphone.GetSafePosition();
        _tracker = new PitchTracker();
    }

    public void PauseTracking() => StopTracking();

    public void ResumeTracking() => StartTracking();

    public void StopTracking()
    {
        if (_microphone is not { } microphone)
            return;
        Measure(shortest: 1);
        _microphone = null;
        microphone.End();
    }

    protected override void Update()
    {
        if (IsRecording)
            Measure(ShortestPiece);
    }

    protected override void OnDisable() => StopTracking();

    private void Measure(int shortest)
    {
        int position = _microphone!.GetSafePosition();
        int length = _microphone.GetCaptureBufferSize();
        int count = (position - _lastPosition + length) % length;
        if (count < shortest)
            return;
        if (_piece.Length < count)
            _piece = new float[length];
        if (!_microphone.TryGetCaptureSamples(_piece, _lastPosition, count))
            return;
        _lastPosition = position;
        _pitches.Clear();
        _tracker.Listen(_piece.AsSpan(0, count), _pitches);
        OnPitchDetected?.Invoke(_pitches, Math.Max(Silence, 20 * MathF.Log10(Numbers.RootMeanSquare(_piece.AsSpan(0, count)))));
    }
}
