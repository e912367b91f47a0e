using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Mirevo.Engine.Audio.Devices;

/// <summary>The microphones that the system knows.</summary>
public sealed unsafe class SdlInput : IAudioInput
{
    /// <summary>Samples that a device gathers before it hands them over: few, so that meters and lips follow at once.</summary>
    private const string BlockLength = "256";

    public SdlInput() => SdlSound.Start();

    public IReadOnlyList<string> FindNames()
    {
        using var devices = SDL_GetAudioRecordingDevices();
        var names = new List<string>();
        for (int i = 0; i < devices?.Count; i++)
            names.Add(SDL_GetAudioDeviceName(devices[i]) ?? "");
        return names;
    }

    public IAudioInputStream? Open(string name, int rate)
    {
        if (Find(name) is not { } device)
            return null;
        var stream = SdlSound.Open(device, 1, rate, BlockLength);
        if (stream == null)
            return null;
        SDL_ResumeAudioStreamDevice(stream);
        return new Stream(stream, device);
    }

    public void Dispose() => SdlSound.Stop();

    private static SDL_AudioDeviceID? Find(string name)
    {
        if (name.Length == 0)
            return SDL_AUDIO_DEVICE_DEFAULT_RECORDING;
        using var devices = SDL_GetAudioRecordingDevices();
        for (int i = 0; i < devices?.Count; i++)
        {
            if (SDL_GetAudioDeviceName(devices[i]) == name)
                return devices[i];
        }
        return null;
    }

    private sealed class Stream(SDL_AudioStream* stream, SDL_AudioDeviceID device) : IAudioInputStream
    {
        private long _lastLook = Stopwatch.GetTimestamp();

        public bool IsConnected { get; private set; } = true;

        public int Read(Span<float> target)
        {
            // An unplugged device goes on with silence, so look from time to time whether it is still there.
            if (Stopwatch.GetElapsedTime(_lastLook).TotalSeconds > 0.5)
            {
                _lastLook = Stopwatch.GetTimestamp();
                IsConnected = IsThere();
            }
            fixed (float* samples = target)
                return Math.Max(0, SDL_GetAudioStreamData(stream, (nint)samples, target.Length * sizeof(float))) / sizeof(float);
        }

        public void Dispose() => SDL_DestroyAudioStream(stream);

        /// <summary>The system's own choice moves to another microphone as long as there is one.</summary>
        private bool IsThere()
        {
            int count;
            var devices = SDL_GetAudioRecordingDevices(&count);
            bool found = device == SDL_AUDIO_DEVICE_DEFAULT_RECORDING
                ? count > 0
                : new ReadOnlySpan<SDL_AudioDeviceID>(devices, count).Contains(device);
            SDL_free((nint)devices);
            return found;
        }
    }
}
