using Whisper.net;

namespace Mirevo.LocalServices.Speech;

/// <summary>A small network that knows voices, also beside a machine or a street.</summary>
internal sealed class SileroDetector : IVoiceDetector
{
    /// <summary>Of recordings of people and of noises, this lost no voice and took no noise but cries for one.</summary>
    private const float LeastCertainty = 0.6f;

    private readonly float[] _window = new float[PhraseListener.Window];
    private readonly WhisperVadProcessor _network;

    /// <exception cref="Exception">The model or the library is missing.</exception>
    public SileroDetector(string model)
    {
        using var factory = WhisperVadFactory.FromPath(model);
        _network = factory.CreateBuilder()
            .WithThreshold(LeastCertainty)
            .WithMinSpeechDuration(TimeSpan.Zero)
            .WithMinSilenceDuration(TimeSpan.Zero)
            .WithSpeechPadding(TimeSpan.Zero)
            .WithThreads(1)
            .Build();
        _network.ResetState(); // It begins with whatever lay in its memory.
    }

    public bool Hears(ReadOnlySpan<short> window)
    {
        for (int i = 0; i < window.Length; i++)
            _window[i] = window[i] / 32768f;
        return _network.DetectSpeechNoReset(_window).Count > 0;
    }

    public void Dispose() => _network.Dispose();
}
