using System.Collections;
using System.Runtime.InteropServices;
using Mirevo.Engine;
using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Recording;

/// <summary>Follows the microphone: hands each new piece on as 16 kHz PCM, and keeps the whole take.</summary>
/// <param name="maxRecordingLengthSec">What is said later is not in the take.</param>
public sealed class AudioRecordingManager(IMicrophone microphone, int maxRecordingLengthSec)
{
    /// <summary>Samples that are taken at once: more than any frame brings.</summary>
    private const int LongestPiece = 16_000;

    // PERF: a new array in each frame would be 4 MB a minute.
    private readonly ArrayPool<float> _pieces = new(LongestPiece, maxPoolSize: 1);

    private readonly List<float> _take = [];
    private int _rate = AudioFormat.AzureStandard.SampleRate;
    private int _lastPosition;
    private bool _stops;

    /// <summary>Once a frame while something is heard; 16-bit samples of one channel.</summary>
    public event Action<byte[]>? OnAudioDataCaptured;

    public bool IsRecording { get; private set; }

    public bool KeepFullRecording { get; set; }

    /// <summary>The last take, once <see cref="FinalizeRecording"/> has made it.</summary>
    public AudioClip? FullRecording { get; private set; }

    /// <summary>
    /// Captures until <see cref="StopRecording"/>, and lets go of the microphone however it ends. While there is none, it waits for
    /// one. The take so far goes on.
    /// </summary>
    public IEnumerator StartRecordingAsync()
    {
        if (IsRecording)
            yield break;
        IsRecording = true;
        _stops = false;
        try
        {
            if (microphone.StartMicrophone() is null)
                Log.Error("AudioRecordingManager", "Failed to start microphone");
            _lastPosition = microphone.GetCapturePosition();
            _rate = microphone.GetCaptureSampleRate();
            while (!_stops)
            {
                yield return null;
                Capture();
            }
        }
        finally
        {
            IsRecording = false;
            microphone.End();
        }
    }

    /// <summary>What was said since the last frame still comes; in the next one <see cref="IsRecording"/> is false.</summary>
    public void StopRecording() => _stops = true;

    /// <summary>Makes a clip of what was said since the take began. The capture may go on.</summary>
    /// <param name="trimDurationSeconds">What to cut from its end.</param>
    public void FinalizeRecording(float trimDurationSeconds)
    {
        if (_take.Count > 0)
            FullRecording = AudioProcessor.TrimEnd(new AudioClip("FullRecording", [.. _take], 1, _rate), trimDurationSeconds);
    }

    /// <summary>Forgets the take; a capture that runs begins another.</summary>
    public void Reset()
    {
        FullRecording = null;
        _take.Clear();
    }

    private void Capture()
    {
        int position = microphone.GetCapturePosition();
        int count = position - _lastPosition;
        if (count < 0)
            count += microphone.GetCaptureBufferSize();
        if (count == 0)
            return;
        float[] piece = _pieces.Rent();
        float[] samples = count <= piece.Length ? piece : new float[count]; // After a frame that took a second.
        // What cannot be read now comes with the next piece.
        if (microphone.TryGetCaptureSamples(samples, _lastPosition, count))
        {
            _lastPosition = position;
            Take(samples.AsSpan(0, count));
        }
        _pieces.Return(piece);
    }

    private void Take(ReadOnlySpan<float> samples)
    {
        int wanted = AudioFormat.AzureStandard.SampleRate;
        OnAudioDataCaptured?.Invoke(AudioProcessor.ConvertToInt16Bytes(_rate == wanted ? samples : AudioProcessor.Resample(samples.ToArray(), _rate, wanted)));
        if (!KeepFullRecording || AppSettings.HardPaused) // Only commands are heard in a pause.
            return;
        int kept = Math.Min(maxRecordingLengthSec * _rate - _take.Count, samples.Length);
        CollectionsMarshal.SetCount(_take, _take.Count + kept);
        samples[..kept].CopyTo(CollectionsMarshal.AsSpan(_take)[^kept..]);
    }
}
