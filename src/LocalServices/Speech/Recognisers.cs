using System.Collections.Concurrent;

namespace Mirevo.LocalServices.Speech;

/// <summary>Who can understand which language. Recognisers take a while to load, so one stays for whoever speaks next.</summary>
internal sealed class Recognisers(WhisperModel model) : IDisposable
{
    private readonly WhisperModel _model = model;
    private readonly ConcurrentBag<SphinxRecogniser> _idle = [];
    private volatile bool _isDisposed;

    public bool AreInstalled => _model.IsHere || SphinxRecogniser.IsInstalled;

    /// <param name="language">Such as "en-US".</param>
    public bool Know(string language) => _model.Knows(language) || (IsEnglish(language) && SphinxRecogniser.IsInstalled);

    /// <summary>For somebody who goes on speaking. From phrase to phrase it may become a better one.</summary>
    public IRecogniser Take(string language) => new Best(this, language);

    public void Dispose()
    {
        _isDisposed = true;
        while (_idle.TryTake(out var recogniser))
            recogniser.Dispose();
        _model.Dispose();
    }

    private static bool IsEnglish(string language) => language.StartsWith("en", StringComparison.OrdinalIgnoreCase);

    private SphinxRecogniser TakeBuiltIn() => _idle.TryTake(out var recogniser) ? recogniser : new SphinxRecogniser();

    private void GiveBack(IRecogniser recogniser)
    {
        if (recogniser is SphinxRecogniser sphinx && _idle.IsEmpty && !_isDisposed)
            _idle.Add(sphinx);
        else
            recogniser.Dispose();
    }

    /// <summary>The model may come while somebody speaks.</summary>
    private sealed class Best : IRecogniser
    {
        private readonly Recognisers _all;
        private readonly string _language;
        private IRecogniser _current;
        private bool _isInPhrase;

        public Best(Recognisers all, string language)
        {
            (_all, _language) = (all, language);
            _current = all._model.Take(language) ?? (IRecogniser)all.TakeBuiltIn();
        }

        public Task<string> Hear(ReadOnlyMemory<short> samples)
        {
            if (!_isInPhrase && _current is not WhisperRecogniser && _all._model.Take(_language) is { } better)
            {
                _all.GiveBack(_current);
                _current = better;
            }
            _isInPhrase = true;
            return _current.Hear(samples);
        }

        public Task<HeardPhrase> Finish(IReadOnlyList<string> hints)
        {
            _isInPhrase = false;
            return _current.Finish(hints);
        }

        public void Dispose() => _all.GiveBack(_current);
    }
}
