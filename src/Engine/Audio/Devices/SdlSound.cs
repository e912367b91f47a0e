using SDL;
using static SDL.SDL3;

namespace Mirevo.Engine.Audio.Devices;

/// <summary>What loudspeakers and microphones have in common.</summary>
internal static unsafe class SdlSound
{
    /// <summary>How many loudspeakers and microphones there are. Each keeps SDL's sound alive.</summary>
    private static int _users;

    /// <summary>Counts how often all sound began anew. What was opened before that is gone and must not be touched.</summary>
    public static int Era { get; private set; }

    /// <returns>False if this computer has no sound at all.</returns>
    public static bool Start()
    {
        // Without a sound card, asking for one fills the terminal with complaints. A sound server may still be there.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
            SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio"u8, SDL_HintPriority.SDL_HINT_DEFAULT);
        _users++;
        return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>
    /// Finds the sound server again after it ended, as it does when people restart it. SDL keeps its dead connection for ever.
    /// </summary>
    /// <returns>False if there is none yet.</returns>
    public static bool Renew()
    {
        Era++;
        for (int i = 0; i < _users; i++)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        for (int i = 0; i < _users; i++)
        {
            if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
                return false;
        }
        return true;
    }

    public static void Stop()
    {
        _users--;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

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
