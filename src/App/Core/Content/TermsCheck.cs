using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Mirevo.Core.Content;

/// <summary>Every term of every source has a text in every language, with the same placeholders.</summary>
public sealed partial class TermsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        foreach (string source in report.Folders("terms"))
            CheckSource(report, source);
    }

    /// <summary>The terms of the application, and of further sources.</summary>
    public static HashSet<string> ReadTerms(ContentReport report, params string[] furtherSources) =>
        [.. report.Folders("terms").Concat(furtherSources).SelectMany(source => ReadFile(report, FindMain(report, source)).Keys)];

    /// <summary>The terms that have a text while a unit plays; null if its own cannot be read, and nobody knows.</summary>
    public static HashSet<string>? ReadTermsOf(ContentReport report, string unit)
    {
        string texts = $"{unit}/terms";
        if (!Directory.Exists(report.PathOf(texts)))
            return ReadTerms(report);
        return report.ReadObject(FindMain(report, texts)).Count == 0 ? null : ReadTerms(report, texts);
    }

    /// <param name="source">A folder with a file for each language.</param>
    /// <param name="languages">Those that it needs; null for all.</param>
    public static void CheckSource(ContentReport report, string source, IReadOnlyCollection<string>? languages = null)
    {
        string main = FindMain(report, source);
        var english = ReadFile(report, main);
        foreach (string language in languages ?? Locales.GetSupportedLanguageCodes())
        {
            string file = $"{source}/{language}.json";
            if (file == main)
                continue;
            if (!File.Exists(report.PathOf(file)))
            {
                if (language != "en-US") // Only has what differs.
                    report.Add(file, 0, "there is no such file");
                continue;
            }
            var terms = ReadFile(report, file);
            foreach (var (term, text) in terms)
                Compare(report, file, term, text, english.GetValueOrDefault(term));
            foreach (string missing in language == "en-US" ? [] : english.Keys.Except(terms.Keys))
                report.Add(file, 0, $"\"{missing}\" is missing");
        }
    }

    /// <summary>English, which the others are compared with, or else the only language of a source.</summary>
    private static string FindMain(ContentReport report, string source)
    {
        string english = $"{source}/en.json";
        return File.Exists(report.PathOf(english)) ? english : report.Files(source).FirstOrDefault() ?? english;
    }

    private static void Compare(ContentReport report, string file, string term, JValue text, JValue? english)
    {
        if (english is null)
            report.Add(file, text, $"\"{term}\" is missing in English");
        else if ((string)text! is "" && (string)english! is not "")
            report.Add(file, text, $"\"{term}\" has no text");
        else if (!Placeholders(english).SequenceEqual(Placeholders(text)))
            report.Add(file, text, $"\"{term}\" has other placeholders than in English");
    }

    /// <summary>An empty text leaves something out on purpose, such as an answer or a button.</summary>
    private static Dictionary<string, JValue> ReadFile(ContentReport report, string file)
    {
        var terms = new Dictionary<string, JValue>();
        foreach (var value in report.ReadObject(file).Descendants().Where(static token => !token.HasValues))
        {
            if (value is JValue { Type: JTokenType.String } text && ((string)text! is "" || !string.IsNullOrWhiteSpace((string?)text)))
                terms[TermOf(value)] = text;
            else
                report.Add(file, value, $"\"{TermOf(value)}\" has no text");
        }
        return terms;
    }

    private static string TermOf(JToken value) => string.Join('/',
        value.AncestorsAndSelf().OfType<JProperty>().Reverse().Select(static property => property.Name));

    private static IEnumerable<string> Placeholders(JValue text) =>
        Placeholder().Matches((string)text!).Select(static match => match.Value).Distinct().Order(StringComparer.Ordinal);

    [GeneratedRegex(@"\{\{.*?\}\}|\{\d\}", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex Placeholder();
}
