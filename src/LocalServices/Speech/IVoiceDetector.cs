namespace Mirevo.LocalServices.Speech;

/// <summary>Tells voices from noise, for one microphone: it remembers what it has heard.</summary>
internal interface IVoiceDetector : IDisposable
{
    /// <param name="window">The next <see cref="PhraseListener.Window"/> samples.</param>
    bool Hears(ReadOnlySpan<short> window);
}
