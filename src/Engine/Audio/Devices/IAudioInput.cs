namespace Mirevo.Engine.Audio.Devices;

/// <summary>The microphones of this computer, or what stands in for them.</summary>
public interface IAudioInput : IDisposable
{
    IReadOnlyList<string> FindNames();

    /// <param name="name">Empty for the one that the system has chosen.</param>
    /// <param name="rate">Samples a second.</param>
    /// <returns>Nothing if it cannot be opened.</returns>
    IAudioInputStream? Open(string name, int rate);
}

/// <summary>What an open microphone hears, in one channel.</summary>
public interface IAudioInputStream : IDisposable
{
    /// <summary>False once the device was unplugged.</summary>
    bool IsConnected { get; }

    /// <summary>Moves samples that have come since the last call into the target.</summary>
    /// <returns>How many; 0 when there is nothing new.</returns>
    int Read(Span<float> target);
}
