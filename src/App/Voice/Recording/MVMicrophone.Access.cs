using System.Collections;

namespace Mirevo.Voice.Recording;

/// <summary>Which microphones there are, and whether they may be used.</summary>
public sealed partial class MVMicrophone
{
    private const string SystemDevice = "";

    public enum PermissionStates
    {
        GRANTED,
        PROMPT,
        DENIED,
    }

    public PermissionStates PermissionState { get; private set; } = PermissionStates.PROMPT;

    public IReadOnlyList<string> GetDevices() => Recorder.Devices;

    public int GetDeviceCount() => GetDevices().Count;

    public string? GetDeviceByIndex(int index) => GetDevices().ElementAtOrDefault(index);

    /// <returns>False if there is no such device.</returns>
    public bool SetDeviceByIndex(int index)
    {
        if (GetDeviceByIndex(index) is not { } device)
            return false;
        Device = device;
        LogDetail($"Microphone device set to: {device}");
        return true;
    }

    /// <summary>-1 if none was chosen, or if it is gone.</summary>
    public int GetCurrentDeviceIndex() => GetDevices().ToList().IndexOf(Device);

    /// <summary>Lets the system ask and calls back at once: wait for <see cref="HasMicrophonePermission"/>.</summary>
    public void AskUserPermission(Action<bool>? onComplete)
    {
        HasMicrophonePermission(); // Systems ask when somebody tries.
        onComplete?.Invoke(true);
    }

    /// <summary>Tries to open the microphone, which is where systems refuse.</summary>
    public bool HasMicrophonePermission() => Recorder.CanRecord(Device);

    /// <summary>Brings <see cref="PermissionState"/> up to date in the next frame.</summary>
    public IEnumerator HasPermission()
    {
        yield return null;
        PermissionState = HasMicrophonePermission() ? PermissionStates.GRANTED : PermissionStates.DENIED;
    }

    /// <summary>Finds out whether samples really come.</summary>
    public IEnumerator TestMicrophoneAccess(Action<MicrophoneTestResult>? onComplete, float timeoutSeconds)
    {
        if (GetDeviceCount() == 0)
            Report("No microphone found during permission check", Failed("No microphone found"));
        else if (IsRecording())
            Report("Already recording, skipping permission check microphone start", Succeeded(Device));
        else if (Recorder.Start(SystemDevice, seconds: 1, Frequency, loops: false) is null)
            Report("Failed to start microphone during permission check", Failed("Failed to start microphone"));
        else
            yield return WaitForSamplesCR(Report, timeoutSeconds);

        void Report(string detail, MicrophoneTestResult result)
        {
            LogDetail(detail);
            onComplete?.Invoke(result);
        }
    }

    private static MicrophoneTestResult Succeeded(string? device) => new() { Success = true, DeviceName = device };

    private static MicrophoneTestResult Failed(string message) => new() { ErrorMessage = message };

    private IEnumerator WaitForSamplesCR(Action<string, MicrophoneTestResult> report, float timeoutSeconds)
    {
        double end = World.Clock.UnscaledTime + timeoutSeconds;
        bool timedOut = false;
        try
        {
            while (Recorder.PositionOf(SystemDevice) == 0 && !timedOut)
            {
                yield return null;
                timedOut = World.Clock.UnscaledTime > end;
            }
        }
        finally
        {
            Recorder.Stop(SystemDevice);
        }
        if (timedOut)
            report("Microphone access timed out during permission check", Failed("Timed out") with { TimedOut = true });
        else
            report("Microphone permission check completed successfully", Succeeded(GetDeviceByIndex(0)));
    }

    public sealed record MicrophoneTestResult
    {
        public bool Success { get; init; }

        public bool TimedOut { get; init; }

        public string? DeviceName { get; init; }

        public string? ErrorMessage { get; init; }
    }
}
