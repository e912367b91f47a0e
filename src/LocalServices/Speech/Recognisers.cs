using System.Collections.Concurrent;

namespace Mirevo.LocalServices.Speech;

/// <summary>Who can understand which language. Recognisers take a while to load, so one stays for whoever speaks next.</summary>
internal sealed class Recognisers(SpeechSettings settings) : IDisposable
{
    private readonly ConcurrentBag<SphinxRecogniser> _idle = [];
    private volatile bool _isDisposed;

    /// <summary>English models of Whisper have it in their names.</summary>
    private bool IsModelEnglish => Path.GetFileName(settings.RecognitionModel).Contains(".en", StringComparison.Ordinal);

    /// <param name="language">Such as "en-US".</param>
    public bool Know(string language) => HasModelFor(language) || (IsEnglish(language) && SphinxRecogniser.IsInstalled);

    /// <returns>Belongs to the caller, who gives it back.</returns>
    public IRecogniser Take(string language)
    {
        if (HasModelFor(language))
            return new WhisperRecogniser(settings.RecognitionModel, language.Split('-')[0]);
        return _idle.TryTake(out var recogniser) ? recogniser : new SphinxRecogniser();
    }

    public void GiveBack(IRecogniser recogniser)
    {
        if (recogniser is SphinxRecogniser sphinx && _idle.IsEmpty && !_isDisposed)
            _idle.Add(sphinx);
        else
            recogniser.Dispose();
    }

    public void Dispose()
    {
        _isDisposed = true;
        while (_idle.TryTake(out var recogniser))
            recogniser.Dispose();
    }

    private static bool IsEnglish(string language) => language.StartsWith("en", StringComparison.OrdinalIgnoreCase);

    private bool HasModelFor(string language) =>
        File.Exists(settings.RecognitionModel) && (!IsModelEnglish || IsEnglish(language));
}
