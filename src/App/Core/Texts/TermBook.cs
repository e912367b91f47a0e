namespace Mirevo.Core.Texts;

/// <summary>The term sources in use and the language that is spoken.</summary>
public sealed class TermBook
{
    private readonly List<TermSource> _sources = [];
    private string _language = "en";

    /// <summary>Every text on the screen has to be set again.</summary>
    public event Action? Changed;

    public IReadOnlyList<TermSource> Sources => _sources;

    /// <summary>The source of the unit that is loaded.</summary>
    public TermSource? UnitSource { get; private set; }

    public string Language
    {
        get => _language;
        set
        {
            _language = value;
            Changed?.Invoke();
        }
    }

    /// <summary>Reads every source below a folder, in the order of their names.</summary>
    public static TermBook Load(string folder)
    {
        var book = new TermBook();
        foreach (string source in Directory.GetDirectories(folder).Order(StringComparer.Ordinal))
            book._sources.Add(TermSource.Load(source));
        return book;
    }

    /// <summary>Reads the sources below a folder again, as authors have changed them. If any cannot be read, this throws and changes nothing.</summary>
    public void Refresh(string folder)
    {
        foreach (var changed in Load(folder).Sources)
        {
            if (_sources.Find(known => known.Name == changed.Name && known != UnitSource) is { } source)
                source.TakeOver(changed);
            else
                _sources.Add(changed);
        }
        Changed?.Invoke();
    }

    /// <summary>The same for the texts of the unit that is loaded.</summary>
    public void RefreshUnit(string folder)
    {
        UnitSource?.TakeOver(TermSource.Load(folder));
        Changed?.Invoke();
    }

    /// <summary>Adds a source; an earlier one of this name makes room.</summary>
    public void Set(TermSource source)
    {
        _sources.RemoveAll(known => known.Name == source.Name);
        _sources.Add(source);
    }

    public void LoadUnit(TermSource source, string language)
    {
        _sources.Remove(source);
        _sources.Add(source);
        UnitSource = source;
        Language = language;
    }

    public void UnloadUnit(TermSource source)
    {
        _sources.Remove(source);
        if (UnitSource == source)
            UnitSource = null;
    }

    /// <summary>The text of the first source that has the term, or empty.</summary>
    public string GetText(string term, string language)
    {
        foreach (var source in _sources)
        {
            if (source.Has(term))
                return source.GetText(term, language);
        }
        return "";
    }
}
