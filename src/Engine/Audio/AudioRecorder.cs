using Mirevo.Engine.Audio.Devices;

namespace Mirevo.Engine.Audio;

/// <summary>
/// Records from microphones into clips, one recording for each. An empty device name means the microphone that the
/// system has chosen.
/// </summary>
public sealed class AudioRecorder : IDisposable
{
    private readonly World _world;
    private readonly List<Recording> _recordings = [];
    private IAudioInput? _input;

    /// <param name="input">Null for a computer without any.</param>
    public AudioRecorder(World world, IAudioInput? input)
    {
        _world = world;
        _input = input;
        world.Phases.Input += GoOn;
    }

    public IReadOnlyList<string> Devices => _input?.FindNames() ?? [];

    public static AudioRecorder Of(World world) =>
        world.Services.Find<AudioRecorder>() ?? world.Services.Add(new AudioRecorder(world, input: null));

    /// <summary>Lets something else be heard than the microphones so far, such as a file. To recordings those are unplugged.</summary>
    public void Replace(IAudioInput input)
    {
        foreach (var recording in _recordings)
            recording.Unplug();
        _input?.Dispose();
        _input = input;
    }

    /// <summary>Starts anew if the device records already.</summary>
    /// <param name="rate">Samples a second.</param>
    /// <param name="loops">Writes the clip round and round; otherwise the recording ends when it is full.</param>
    /// <returns>The clip, which fills from now on; nothing if the device cannot be opened.</returns>
    public AudioClip? Start(string device, float seconds, int rate, bool loops)
    {
        Stop(device);
        if (_input?.Open(device, rate) is not { } stream)
            return null;
        var clip = AudioClip.Silent("Microphone", (int)(seconds * rate), channels: 1, rate);
        _recordings.Add(new Recording(device, stream, clip, loops));
        return clip;
    }

    /// <summary>
    /// Lets another microphone go on with a recording, or the same one after it was unplugged: in the same clip and from the same
    /// place on, so that readers need not notice.
    /// </summary>
    /// <param name="device">Whose recording goes on.</param>
    /// <returns>False if the other one cannot be opened; the recording is as it was then.</returns>
    public bool Switch(string device, string other)
    {
        if (Find(device) is not { } recording || _input?.Open(other, recording.Rate) is not { } stream)
            return false;
        if (other != device)
            Stop(other);
        recording.Switch(other, stream);
        return true;
    }

    public void Stop(string device)
    {
        if (Find(device) is not { } recording)
            return;
        _recordings.Remove(recording);
        recording.Dispose();
    }

    /// <summary>Leaves out what is heard until it is called with false. A new recording is not held.</summary>
    public void Hold(string device, bool isHeld) => Find(device)?.IsHeld = isHeld;

    public bool IsRecording(string device) => Find(device) is { IsRunning: true };

    /// <summary>The device went while it recorded.</summary>
    public bool WasUnplugged(string device) => Find(device) is { WasUnplugged: true };

    /// <summary>Where the next sample goes in the clip; 0 without a recording.</summary>
    public int PositionOf(string device) => Find(device)?.Position ?? 0;

    /// <summary>Whether the device can be opened, which people and systems may forbid.</summary>
    public bool CanRecord(string device)
    {
        if (IsRecording(device))
            return true;
        using var stream = _input?.Open(device, AudioSystem.Rate);
        return stream is not null;
    }

    public void Dispose()
    {
        _world.Phases.Input -= GoOn;
        foreach (var recording in _recordings)
            recording.Dispose();
        _recordings.Clear();
        _input?.Dispose();
    }

    private Recording? Find(string device)
    {
        foreach (var recording in _recordings)
        {
            if (recording.Device == device)
                return recording;
        }
        return null;
    }

    private void GoOn()
    {
        foreach (var recording in _recordings)
        {
            if (recording.IsRunning)
                recording.GoOn();
        }
    }
}
