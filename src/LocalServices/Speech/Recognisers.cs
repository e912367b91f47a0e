using System.Collections.Concurrent;

namespace Mirevo.LocalServices.Speech;

/// <summary>Who can understand which language. The built-in one takes a while to load, so one stays for whoever speaks next.</summary>
internal sealed class Recognisers(WhisperModel model) : IDisposable
{
    private readonly WhisperModel _model = model;
    private readonly ConcurrentBag<SphinxRecogniser> _idle = [];
    private volatile bool _isDisposed;

    public bool AreInstalled => _model.IsHere || SphinxRecogniser.IsInstalled;

    /// <param name="language">Such as "en-US".</param>
    public bool Know(string language) => _model.Knows(language) || (IsEnglish(language) && SphinxRecogniser.IsInstalled);

    /// <summary>The best that there is now, for one phrase.</summary>
    public IRecogniser Take(string language) =>
        _model.Take(language) ?? (IRecogniser)(_idle.TryTake(out var recogniser) ? recogniser : new SphinxRecogniser(GiveBack));

    public void Dispose()
    {
        _isDisposed = true;
        while (_idle.TryTake(out var recogniser))
            recogniser.Free();
        _model.Dispose();
    }

    private static bool IsEnglish(string language) => language.StartsWith("en", StringComparison.OrdinalIgnoreCase);

    private void GiveBack(SphinxRecogniser recogniser)
    {
        if (_idle.IsEmpty && !_isDisposed)
            _idle.Add(recogniser);
        else
            recogniser.Free();
    }
}
