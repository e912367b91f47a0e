using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Voice.Recognition;

namespace Mirevo.Voice.Recording;

/// <summary>
/// The one microphone that all features share: it starts for the first listener and stops when the last one has ended.
/// </summary>
public sealed class MVMicrophone : Singleton<MVMicrophone>, IMicrophone
{
    private const int LengthInSeconds = 5;
    private const int Frequency = 16000;

    /// <summary>Seconds between two looks at which microphones there are.</summary>
    private const float TimeBetweenLooks = 1;

    private readonly VoiceMeter _meter = new();
    private IReadOnlyList<string> _known = [];
    private float _sinceLook = TimeBetweenLooks;

    /// <summary>Null while nobody listens. Not always <see cref="Device"/>, which may be gone.</summary>
    private string? _recordingDevice;

    /// <summary>What came of the last try to open the microphone; null if there was none since devices came or went.</summary>
    private bool? _canBeOpened;

    public enum PermissionStates
    {
        GRANTED,
        PROMPT,
        DENIED,
    }

    /// <summary>Raised with true before the shared recording starts, and with false after it stopped.</summary>
    public event Action<bool>? OnRecordingStateChange;

    /// <summary>
    /// Empty for the one that the system has chosen, which also stands in while this one is gone. Another one takes over what is
    /// being recorded.
    /// </summary>
    public string Device
    {
        get;
        set => (field, _sinceLook) = (value, TimeBetweenLooks);
    } = "";

    public int ListenersCount { get; private set; }

    /// <summary>What was heard last, in one channel; it is written round and round.</summary>
    public AudioClip? RecordingClip { get; private set; }

    /// <summary>The microphone could not be opened, or was unplugged since. Devices that come or go give it another chance.</summary>
    public bool MicrophoneAccessError => _canBeOpened == false;

    /// <summary>The same for who wants to know beforehand: it is tried out only if nobody has done that.</summary>
    public bool CanBeOpened => _canBeOpened ?? HasMicrophonePermission();

    /// <summary>The learner lets the application understand them, and does not prefer to type. Whoever listens stops when this ends.</summary>
    public static bool MayHearLearner => AppSettings.VoiceRecognitionAllowed && !Keys.VoiceAlternativeInput.Value;

    /// <summary>The same, and they can be heard.</summary>
    public static bool HearsLearner => MayHearLearner
        && AppSettings.Features.VoiceAvailable
        && Instance is { CanBeOpened: true };

    /// <summary>Logs what the microphone does.</summary>
    public bool EnableMicDebugLogs { get; set; }

    public PermissionStates PermissionState { get; private set; } = PermissionStates.PROMPT;

    /// <inheritdoc cref="VoiceMeter.Peak"/>
    public float PeakMicLevel => _meter.Peak;

    /// <inheritdoc cref="VoiceMeter.Average"/>
    public float AverageMicLevel => _meter.Average;

    public bool NoSignalDetected => _meter.IsSilent;

    /// <inheritdoc cref="VoiceMeter.Silence"/>
    public float SilenceCounter => _meter.Silence;

    /// <summary>Seconds of recording. Who measures sets it to 0 first.</summary>
    public float TimeListening { get => _meter.Listening; set => _meter.Listening = value; }

    /// <inheritdoc cref="VoiceMeter.Speaking"/>
    public float TimeSpeaking { get => _meter.Speaking; set => _meter.Speaking = value; }

    private AudioRecorder Recorder => AudioRecorder.Of(World);

    private string ActiveDevice => _recordingDevice ?? Device;

    /// <summary>Adds a listener, who calls <see cref="End"/> later.</summary>
    /// <param name="forceStart">Changes nothing: a microphone that is needed starts anyway.</param>
    public AudioClip? StartMicrophone(bool forceStart = false)
    {
        ListenersCount++;
        if (IsRecording())
            return RecordingClip;
        OnRecordingStateChange?.Invoke(true);
        Open();
        return RecordingClip;
    }

    public void End()
    {
        ListenersCount = Math.Max(0, ListenersCount - 1);
        if (ListenersCount > 0)
        {
            LogDetail($"Removed 1 microphone listeners. There are still {ListenersCount} more mic listeners, therefore the "
                + "microphone will continue recording.");
            return;
        }
        Recorder.Stop(ActiveDevice);
        Recorder.Stop(Device);
        _recordingDevice = null;
        OnRecordingStateChange?.Invoke(false);
        LogDetail("Microphone stopped recording.");
    }

    /// <summary>Opens the microphone anew for all who listen.</summary>
    public void Restart()
    {
        if (ListenersCount > 0)
            Open();
        else
            StartMicrophone();
    }

    /// <summary>Records without counting as a listener; <see cref="EndMicrophone"/> ends it.</summary>
    public AudioClip? StartMicrophoneWithCustomSettings(string device, bool loop, int lengthSec, int frequency)
    {
        var clip = Recorder.Start(device, lengthSec, frequency, loop);
        LogDetail($"Microphone started with custom settings: device={device}, loop={loop}, length={lengthSec}s, "
            + $"frequency={frequency}Hz");
        return clip;
    }

    public void EndMicrophone(string device)
    {
        Recorder.Stop(device);
        LogDetail($"Microphone stopped on device: {device}");
    }

    public bool IsRecording() => Recorder.IsRecording(ActiveDevice);

    /// <summary>Where the next sample goes in the recording clip.</summary>
    public int GetCapturePosition() => Recorder.PositionOf(ActiveDevice);

    /// <summary>The same, and always a place inside the clip.</summary>
    public int GetSafePosition() =>
        IsRecording() && RecordingClip is { } clip ? Math.Clamp(GetCapturePosition(), 0, clip.Length - 1) : 0;

    public int GetCaptureSampleRate() => RecordingClip?.Rate ?? Frequency;

    public int GetCaptureBufferSize() => RecordingClip?.Length ?? LengthInSeconds * Frequency;

    /// <summary>Fills the whole array from a place in the clip on.</summary>
    /// <returns>False, and nothing is filled, without a recording or outside the clip.</returns>
    public bool TryGetCaptureSamples(float[]? output, int startPosition, int numSamples)
    {
        if (!IsRecording() || output is null || numSamples <= 0 || RecordingClip is not { } clip)
            return false;
        if (startPosition < 0 || startPosition >= clip.Length)
            return false;
        clip.Read(output, startPosition);
        return true;
    }

    /// <summary>The same for readers that follow <see cref="GetSafePosition"/>: a place outside the clip is moved inside.</summary>
    public bool TryGetSamples(float[]? samples, int readPosition, int numSamples) =>
        samples is { Length: > 0 }
        && TryGetCaptureSamples(samples, Math.Clamp(readPosition, 0, GetCaptureBufferSize() - 1), numSamples);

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

    /// <summary>Tries to open the microphone, which is where systems refuse. <see cref="CanBeOpened"/> does that once.</summary>
    public bool HasMicrophonePermission()
    {
        bool canRecord = Recorder.CanRecord(FindDevice());
        _canBeOpened = canRecord;
        return canRecord;
    }

    /// <summary>Brings <see cref="PermissionState"/> up to date in the next frame. Without a device nobody has refused it yet.</summary>
    public IEnumerator HasPermission()
    {
        yield return null;
        PermissionState = HasMicrophonePermission() ? PermissionStates.GRANTED
            : GetDeviceCount() > 0 ? PermissionStates.DENIED
            : PermissionStates.PROMPT;
    }

    /// <inheritdoc cref="MicrophoneTest"/>
    public IEnumerator TestMicrophoneAccess(Action<MicrophoneTestResult>? onComplete, float timeoutSeconds) =>
        new MicrophoneTest(Recorder, LogDetail, onComplete).RunCR(IsRecording(), Device, Frequency, timeoutSeconds);

    protected override void OnStart()
    {
        if (Keys.DefaultMicrophone.Value is { Length: > 0 } chosen)
            Device = chosen;
    }

    protected override void Update()
    {
        // What the learner says while everybody waits is no part of an answer; but they may command by voice.
        Recorder.Hold(ActiveDevice, AppSettings.HardPaused && !AppSettings.HearsCommands);
        LookForDevices();
        if (IsRecording())
        {
            _meter.HearsVoice = SpeechRecognitionManager.Instance?.HearsVoice;
            _meter.Measure(RecordingClip, GetCapturePosition(), World.Clock.Delta);
            return;
        }
        _meter.Rest();
        if (MicrophoneAccessError || !Recorder.WasUnplugged(ActiveDevice))
            return;
        _canBeOpened = false;
        Log.Error("MVMicrophone", "The microphone was unplugged while somebody listened.");
    }

    /// <summary>The chosen one as long as it is there.</summary>
    private string FindDevice() => Device.Length > 0 && GetDevices().Contains(Device) ? Device : "";

    /// <summary>Whoever listens goes on doing so when their microphone was out for a while, or another one was chosen.</summary>
    private void LookForDevices()
    {
        _sinceLook += World.Clock.UnscaledDelta;
        if (_sinceLook < TimeBetweenLooks)
            return;
        _sinceLook = 0;
        var devices = GetDevices();
        if (!devices.SequenceEqual(_known))
            _canBeOpened = devices.Count > 0 ? null : false;
        _known = devices;
        if (ListenersCount > 0 && devices.Count > 0 && (!IsRecording() || _recordingDevice != FindDevice()))
            Open();
    }

    private void Open()
    {
        string device = FindDevice();
        if (_recordingDevice is null)
            RecordingClip = Recorder.Start(device, LengthInSeconds, Frequency, loops: true);
        if (_recordingDevice is null ? RecordingClip is not null : Recorder.Switch(_recordingDevice, device))
            _recordingDevice = device;
        _canBeOpened = IsRecording();
        LogDetail($"Microphone started recording on device {device}: {_canBeOpened}.");
    }

    private void LogDetail(string message)
    {
        if (EnableMicDebugLogs)
            Log.Info("MVMicrophone", message);
    }
}
