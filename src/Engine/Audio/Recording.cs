using Mirevo.Engine.Audio.Devices;

namespace Mirevo.Engine.Audio;

/// <summary>Writes what a microphone hears into a clip, round and round if it loops.</summary>
internal sealed class Recording(string device, IAudioInputStream stream, AudioClip clip, bool loops) : IDisposable
{
    public string Device { get; } = device;

    /// <summary>False once the clip is full or the device has gone.</summary>
    public bool IsRunning { get; private set; } = true;

    public bool WasUnplugged { get; private set; }

    /// <summary>Where the next sample goes.</summary>
    public int Position { get; private set; }

    public void GoOn()
    {
        int count;
        do
        {
            count = stream.Read(clip.Samples.AsSpan(Position));
            Position += count;
            if (loops && Position == clip.Length)
                Position = 0;
        }
        while (count > 0);
        WasUnplugged = !stream.IsConnected;
        IsRunning = !WasUnplugged && Position < clip.Length;
    }

    public void Dispose() => stream.Dispose();
}
