using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Mirevo.Engine.Audio.Devices;

/// <summary>The microphones that the system knows.</summary>
public sealed unsafe class SdlInput : IAudioInput
{
    /// <summary>Samples that a device gathers before it hands them over: few, so that meters and lips follow at once.</summary>
    private const string BlockLength = "256";

    /// <summary>
    /// Those that were there at the start. As long as one of them is, SDL follows the system's choice. When all have gone, it may
    /// keep the last one and hear silence, also if that is plugged in again. It still knows the name of the system's choice.
    /// </summary>
    private SDL_AudioDeviceID[] _first;
    private int _era = SdlSound.Era;

    public SdlInput()
    {
        SdlSound.Start();
        _first = FindAll();
    }

    public IReadOnlyList<string> FindNames() => [.. FindAll().Select(static device => SDL_GetAudioDeviceName(device) ?? "")];

    public IAudioInputStream? Open(string name, int rate)
    {
        if (Find(name) is not { } device)
            return null;
        var stream = SdlSound.Open(device, 1, rate, BlockLength);
        if (stream == null)
            return null;
        SDL_ResumeAudioStreamDevice(stream);
        return new Stream(stream, device == SDL_AUDIO_DEVICE_DEFAULT_RECORDING ? _first : [device]);
    }

    public void Dispose() => SdlSound.Stop();

    /// <summary>None if the sound server has gone.</summary>
    internal static SDL_AudioDeviceID[] FindAll()
    {
        int count;
        var devices = SDL_GetAudioRecordingDevices(&count);
        SDL_AudioDeviceID[] all = [.. new ReadOnlySpan<SDL_AudioDeviceID>(devices, count)];
        SDL_free((nint)devices);
        return all;
    }

    private SDL_AudioDeviceID? Find(string name)
    {
        var all = FindAll();
        if (_era != SdlSound.Era)
            (_era, _first) = (SdlSound.Era, all);
        if (name.Length == 0 && all.Intersect(_first).Any())
            return SDL_AUDIO_DEVICE_DEFAULT_RECORDING;
        string? wanted = name.Length > 0 ? name : SDL_GetAudioDeviceName(SDL_AUDIO_DEVICE_DEFAULT_RECORDING);
        int place = Array.FindIndex(all, device => SDL_GetAudioDeviceName(device) == wanted);
        return place >= 0 ? all[place] : name.Length == 0 && all.Length > 0 ? all[0] : null;
    }

    /// <param name="devices">It hears one of them.</param>
    private sealed class Stream(SDL_AudioStream* stream, SDL_AudioDeviceID[] devices) : IAudioInputStream
    {
        private readonly int _era = SdlSound.Era;
        private long _lastLook = Stopwatch.GetTimestamp();

        private bool IsOfBefore => _era != SdlSound.Era;

        public bool IsConnected { get; private set; } = true;

        public int Read(Span<float> target)
        {
            if (IsOfBefore)
            {
                IsConnected = false;
                return 0;
            }
            // An unplugged device goes on with silence, so look from time to time whether it is still there.
            if (Stopwatch.GetElapsedTime(_lastLook).TotalSeconds > 0.5)
            {
                _lastLook = Stopwatch.GetTimestamp();
                IsConnected = FindAll().Intersect(devices).Any();
            }
            fixed (float* samples = target)
                return Math.Max(0, SDL_GetAudioStreamData(stream, (nint)samples, target.Length * sizeof(float))) / sizeof(float);
        }

        public void Dispose()
        {
            if (!IsOfBefore)
                SDL_DestroyAudioStream(stream);
        }
    }
}
