using Whisper.net;

namespace Mirevo.LocalServices.Speech;

/// <summary>
/// The model for Whisper that hears this learner: the one that speech.json names, or the one that was fetched. It is loaded once,
/// for all who speak.
/// </summary>
internal sealed class WhisperModel(SpeechSettings settings, string folder, Action<string> log) : IDisposable
{
    private readonly Lock _lock = new();
    private WhisperFactory? _factory;
    private int _users;
    private bool _isUseless;
    private bool _isDisposed;

    /// <summary>Where the fetched one lies.</summary>
    public static string FetchedIn(string folder) => Path.Combine(folder, "ggml-base.bin");

    public bool IsHere => File.Exists(FilePath);

    private string FilePath => settings.RecognitionModel.Length > 0 ? settings.RecognitionModel : FetchedIn(folder);

    /// <summary>English models of Whisper have it in their names.</summary>
    private bool IsEnglish => Path.GetFileName(FilePath).Contains(".en", StringComparison.Ordinal);

    /// <summary>Whether there is one that understands the language. The first time it takes a moment to load.</summary>
    public bool Knows(string language)
    {
        if (IsEnglish && !language.StartsWith("en", StringComparison.OrdinalIgnoreCase))
            return false;
        lock (_lock)
            return Load() is not null;
    }

    /// <returns>Null if the model does not know the language.</returns>
    public WhisperRecogniser? Take(string language)
    {
        if (!Knows(language))
            return null;
        lock (_lock)
        {
            _users++;
            return new WhisperRecogniser(_factory!, language.Split('-')[0], Release);
        }
    }

    /// <summary>Whoever still listens ends first.</summary>
    public void Dispose()
    {
        lock (_lock)
        {
            _isDisposed = true;
            FreeIfUnused();
        }
    }

    private void Release()
    {
        lock (_lock)
        {
            _users--;
            FreeIfUnused();
        }
    }

    private void FreeIfUnused()
    {
        if (_isDisposed && _users == 0)
            _factory?.Dispose();
    }

    private WhisperFactory? Load()
    {
        if (_factory is not null || _isUseless || _isDisposed)
            return _factory;
        if (!File.Exists(FilePath))
        {
            if (settings.RecognitionModel is not ("" or SpeechSettings.NoModel))
                GiveUp($"There is no file {FilePath}, which should be a speech model.");
            return null;
        }
        var factory = WhisperFactory.FromPath(FilePath, new WhisperFactoryOptions { UseFlashAttention = true }); // It takes a fifth less time.
        try
        {
            factory.CreateBuilder().Build().Dispose(); // It is read only now.
            return _factory = factory;
        }
        catch (WhisperModelLoadException)
        {
            factory.Dispose();
            GiveUp($"{FilePath} is no speech model, or a damaged one.");
            return null;
        }
    }

    /// <summary>Said once.</summary>
    private void GiveUp(string reason)
    {
        _isUseless = true;
        log($"{reason} Speech is understood without it.");
    }
}
