namespace Mirevo.Engine.Audio.Devices;

/// <summary>Fills the target with the next moment of the mix, left and right side by side.</summary>
public delegate void Render(Span<float> target);

/// <summary>Where the mix is heard.</summary>
public interface IAudioOutput : IDisposable
{
    /// <summary>Begins to ask for sound, from any one thread, at <see cref="AudioSystem.Rate"/> until it is disposed.</summary>
    void Start(Render render);

    /// <summary>Once a frame, on the main thread.</summary>
    /// <param name="seconds">Real time since the last frame.</param>
    void Advance(double seconds);
}
