using Mirevo.Core.Content;

namespace Mirevo.Core.Texts;

/// <summary>A table of terms such as "engine_errors/E003/errorTitle", each with a text for each language.</summary>
public sealed class TermSource(string name)
{
    private const string English = "en";

    private Dictionary<string, Dictionary<string, string>> _languages = [];
    private OrderedDictionary<string, bool> _terms = [];

    public string Name => name;

    /// <summary>All terms in the order in which they were written.</summary>
    public IEnumerable<string> Terms => _terms.Keys;

    /// <summary>Reads a folder with one file a language, such as "en.json".</summary>
    public static TermSource Load(string folder)
    {
        var source = new TermSource(Path.GetFileName(folder));
        foreach (string file in Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal))
            source.Add(Path.GetFileNameWithoutExtension(file), ContentFile.ReadTexts(file));
        return source;
    }

    /// <summary>Has the texts of another source from now on.</summary>
    public void TakeOver(TermSource other) => (_languages, _terms) = (other._languages, other._terms);

    public void Add(string language, IEnumerable<KeyValuePair<string, string>> texts)
    {
        if (!_languages.TryGetValue(language, out var known))
            _languages[language] = known = [];
        foreach (var (term, text) in texts)
        {
            known[term] = TextUtils.KeepMarks(text, language);
            _terms[term] = true;
        }
    }

    public bool Has(string term) => _terms.ContainsKey(term);

    /// <summary>
    /// Empty if there is none. What "en-US" lacks is taken from "en", and a language that this source does not speak at all
    /// is answered in English.
    /// </summary>
    public string GetText(string term, string language)
    {
        var texts = _languages.GetValueOrDefault(language);
        if (texts?.GetValueOrDefault(term) is { Length: > 0 } text)
            return text;
        int region = language.IndexOf('-');
        if (region > 0)
            return GetText(term, language[..region]);
        return texts is null && language != English ? GetText(term, English) : "";
    }
}
