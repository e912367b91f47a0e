using Mirevo.Engine.Audio.Devices;

namespace Mirevo.Engine.Audio;

/// <summary>Writes what a microphone hears into a clip, round and round if it loops.</summary>
internal sealed class Recording(string device, IAudioInputStream stream, AudioClip clip, bool loops) : IDisposable
{
    private IAudioInputStream? _stream = stream;

    public string Device { get; private set; } = device;

    public int Rate => clip.Rate;

    /// <summary>False once the clip is full or the device has gone.</summary>
    public bool IsRunning { get; private set; } = true;

    public bool WasUnplugged { get; private set; }

    /// <summary>What it hears meanwhile is not in the clip.</summary>
    public bool IsHeld { get; set; }

    /// <summary>Where the next sample goes.</summary>
    public int Position { get; private set; }

    public void GoOn()
    {
        if (_stream is null)
            return;
        int count;
        do
        {
            count = _stream.Read(clip.Samples.AsSpan(Position));
            if (IsHeld)
                continue; // The next samples take its place.
            Position += count;
            if (loops && Position == clip.Length)
                Position = 0;
        }
        while (count > 0);
        WasUnplugged = !_stream.IsConnected;
        IsRunning = !WasUnplugged && Position < clip.Length;
    }

    /// <summary>Hears another device from now on, or the same one anew.</summary>
    public void Switch(string device, IAudioInputStream stream)
    {
        Dispose();
        (Device, _stream, WasUnplugged, IsRunning) = (device, stream, false, true);
    }

    /// <summary>Does without its device as if that had been pulled out.</summary>
    public void Unplug()
    {
        Dispose();
        (WasUnplugged, IsRunning) = (true, false);
    }

    public void Dispose()
    {
        _stream?.Dispose();
        _stream = null;
    }
}
