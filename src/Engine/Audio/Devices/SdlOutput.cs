using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Mirevo.Engine.Audio.Devices;

/// <summary>The loudspeakers that the system has chosen. When they change, the sound moves with them.</summary>
public sealed unsafe class SdlOutput : IAudioOutput
{
    /// <summary>Samples that the device asks for ahead: with half as many, sounds crackle on a busy computer.</summary>
    private const string BlockLength = "2048";

    /// <summary>Seconds from one look at the devices to the next.</summary>
    private const double Rhythm = 3;

    private readonly float[] _block = GC.AllocateArray<float>(2 * 1024, pinned: true);
    private readonly GCHandle _self;
    private SDL_AudioStream* _stream;
    private Render? _render;

    /// <summary>Takes over while there is no sound server, or people would stop in the middle of a word.</summary>
    private SilentOutput? _silence;
    private double _untilLook = Rhythm;

    private SdlOutput() => _self = GCHandle.Alloc(this);

    /// <returns>Nothing if this computer has no loudspeakers.</returns>
    public static SdlOutput? Open()
    {
        var output = new SdlOutput();
        if (SdlSound.Start() && output.OpenStream())
            return output;
        output.Dispose();
        return null;
    }

    public void Start(Render render)
    {
        _render = render;
        SDL_ResumeAudioStreamDevice(_stream);
    }

    /// <summary>The device keeps its own time, as long as there is one.</summary>
    public void Advance(double seconds)
    {
        _silence?.Advance(seconds);
        _untilLook -= seconds;
        if (_untilLook > 0)
            return;
        _untilLook = Rhythm;
        if (_silence is null && !IsLost())
            return;
        if (Reopen())
        {
            _silence = null;
            SDL_ResumeAudioStreamDevice(_stream);
        }
        else if (_silence is null)
        {
            _silence = new SilentOutput();
            _silence.Start(_render!);
        }
    }

    public void Dispose()
    {
        // Waits until the last call from the device is over.
        SDL_DestroyAudioStream(_stream);
        _self.Free();
        SdlSound.Stop();
    }

    /// <summary>When loudspeakers are unplugged, the stream moves to others. Without a server it stays with those that are gone.</summary>
    private bool IsLost()
    {
        string? name = SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(_stream));
        int count;
        var devices = SDL_GetAudioPlaybackDevices(&count);
        bool isThere = false;
        for (int i = 0; i < count; i++)
            isThere |= SDL_GetAudioDeviceName(devices[i]) == name;
        SDL_free((nint)devices);
        return !isThere;
    }

    private bool Reopen()
    {
        if (SdlInput.FindAll().Length > 0)
        {
            SDL_DestroyAudioStream(_stream); // Only the loudspeakers are gone. Beginning anew would interrupt whoever speaks.
            return OpenStream();
        }
        _stream = null;
        return SdlSound.Renew() && OpenStream();
    }

    private bool OpenStream()
    {
        _stream = SdlSound.Open(
            SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, 2, AudioSystem.Rate, BlockLength, &Fill, GCHandle.ToIntPtr(_self));
        return _stream != null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint self, SDL_AudioStream* stream, int bytes, int total) =>
        ((SdlOutput)GCHandle.FromIntPtr(self).Target!).Fill(stream, bytes / sizeof(float));

    private void Fill(SDL_AudioStream* stream, int wanted)
    {
        while (wanted > 0)
        {
            var block = _block.AsSpan(0, Math.Min(wanted, _block.Length));
            _render!(block);
            fixed (float* samples = block)
                SDL_PutAudioStreamData(stream, (nint)samples, block.Length * sizeof(float));
            wanted -= block.Length;
        }
    }
}
