using SDL;
using static SDL.SDL3;

namespace Mirevo.Engine.Audio.Devices;

/// <summary>What loudspeakers and microphones have in common.</summary>
internal static unsafe class SdlSound
{
    /// <returns>False if this computer has no sound at all.</returns>
    public static bool Start()
    {
        // Without a sound card, asking for one fills the terminal with complaints. A sound server may still be there.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
            SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio"u8, SDL_HintPriority.SDL_HINT_DEFAULT);
        return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    public static void Stop() => SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);

    /// <param name="blockLength">Samples that the device handles at once.</param>
    /// <param name="fill">Called from the device's thread; null for devices that are read.</param>
    /// <returns>Null if the device cannot be opened.</returns>
    public static SDL_AudioStream* Open(
        SDL_AudioDeviceID device,
        int channels,
        int rate,
        string blockLength,
        delegate* unmanaged[Cdecl]<nint, SDL_AudioStream*, int, int, void> fill = null,
        nint argument = 0)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = channels, freq = rate };
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, blockLength);
        var stream = SDL_OpenAudioDeviceStream(device, &format, fill, argument);
        SDL_ResetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES);
        return stream;
    }
}
