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

    private readonly float[] _block = GC.AllocateArray<float>(2 * 1024, pinned: true);
    private readonly GCHandle _self;
    private SDL_AudioStream* _stream;
    private Render? _render;

    private SdlOutput() => _self = GCHandle.Alloc(this);

    /// <returns>Nothing if this computer has no loudspeakers.</returns>
    public static SdlOutput? Open()
    {
        if (!SdlSound.Start())
            return null;
        var output = new SdlOutput();
        output._stream = SdlSound.Open(
            SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, 2, AudioSystem.Rate, BlockLength, &Fill, GCHandle.ToIntPtr(output._self));
        if (output._stream != null)
            return output;
        output.Dispose();
        return null;
    }

    public void Start(Render render)
    {
        _render = render;
        SDL_ResumeAudioStreamDevice(_stream);
    }

    public void Advance(double seconds)
    {
        // The device keeps its own time.
    }

    public void Dispose()
    {
        // Waits until the last call from the device is over.
        SDL_DestroyAudioStream(_stream);
        _self.Free();
        SdlSound.Stop();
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
