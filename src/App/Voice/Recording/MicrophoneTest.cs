/*
 * Makes a trial recording and reports through a callback whether the microphone delivers samples.
 * RunCR first settles the cases that need no trial, then starts a one-second clip on the system's
 * device and hands over to WaitForSamplesCR. That polls once per frame until the recording
 * position leaves 0 or the time is up, stops the trial and reports. Each path through to the end
 * reports once.
 */
using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Recording;

/// <summary>Finds out whether samples really come.</summary>
internal sealed class MicrophoneTest(AudioRecorder recorder, Action<string> log, Action<MicrophoneTestResult>? onComplete)
{
    private const string SystemDevice = "";

    public IEnumerator RunCR(bool isRecording, string device, int frequency, float timeoutSeconds)
    {
        // The order matters: a recording under way already proves access, so it is answered before
        // a trial could start, and stop, a recording of its own.
        if (recorder.Devices.Count == 0)
            Report("No microphone found during permission check", Failed("No microphone found"));
        else if (isRecording)
            Report("Already recording, skipping permission check microphone start", Succeeded(device));
        else if (recorder.Start(SystemDevice, seconds: 1, frequency, loops: false) is null)
            Report("Failed to start microphone during permission check", Failed("Failed to start microphone"));
        else
            yield return WaitForSamplesCR(timeoutSeconds);
    }

    private static MicrophoneTestResult Succeeded(string? device) => new() { Success = true, DeviceName = device };

    private static MicrophoneTestResult Failed(string message) => new() { ErrorMessage = message };

    private void Report(string detail, MicrophoneTestResult result)
    {
        log(detail);
        onComplete?.Invoke(result);
    }

    private IEnumerator WaitForSamplesCR(float timeoutSeconds)
    {
        var clock = World.Current.Clock;
        // Unscaled time keeps the timeout in real seconds when the game clock is slowed or halted.
        double end = clock.UnscaledTime + timeoutSeconds;
        bool timedOut = false;
        try
        {
            while (recorder.PositionOf(SystemDevice) == 0 && !timedOut)
            {
                yield return null;
                timedOut = clock.UnscaledTime > end;
            }
        }
        finally
        {
            // Stops the trial before the result is reported, so a callback may start recording
            // itself.
            recorder.Stop(SystemDevice);
        }
        if (timedOut)
            Report("Microphone access timed out during permission check", Failed("Timed out") with { TimedOut = true });
        else
            Report("Microphone permission check completed successfully", Succeeded(recorder.Devices.FirstOrDefault()));
    }
}

public sealed record MicrophoneTestResult
{
    public bool Success { get; init; }

    public bool TimedOut { get; init; }

    public string? DeviceName { get; init; }

    public string? ErrorMessage { get; init; }
}
