/*
 * Goes through the folders below the units folder and reports what is missing or unreadable in
 * each. Run makes one temporary pack store for all of them, and Check mounts a unit there before
 * reading it. CheckCard comes early because it yields the languages by which spoken lines and
 * terms are then judged. Try wraps the reading steps, so that a faulty file becomes a finding and
 * the rest is still checked.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;
using Mirevo.Engine.Packs.Catalogues;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph.Files;
using Newtonsoft.Json.Linq;

namespace Mirevo.Sessions.Units;

/// <summary>Every unit can be shown in menus and played, in every language.</summary>
public sealed class UnitsCheck : ContentCheck
{
    /// <summary>
    /// Compared with the path inside the unit, so a file of the same name in a subfolder is still
    /// checked.
    /// </summary>
    private static readonly string[] _noGraphs = [ScenarioManifest.CardFile, "scenario.json", "pack.json"];

    /// <summary>Languages that only have what differs from another one.</summary>
    private static readonly string[] _likeOthers = ["en-US"];

    public override void Run(ContentReport report)
    {
        // The packs work in this folder, so it must outlive the loop; the finally block removes it
        // even if a check throws.
        var folder = Directory.CreateTempSubdirectory("mirevo-check-");
        var packs = UnitPacks.Make(folder.FullName, new FolderSource(report.PathOf(ScenarioManifest.Folder)));
        try
        {
            foreach (string unit in report.Folders(ScenarioManifest.Folder))
                Check(report, unit, packs);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static void Check(ContentReport report, string unit, ContentPacks packs)
    {
        // Without a card there is one finding and nothing else of the unit is read.
        if (!File.Exists(report.PathOf($"{unit}/{ScenarioManifest.CardFile}")))
        {
            report.Add($"{unit}/{ScenarioManifest.CardFile}", 0, "there is no such file");
            return;
        }
        string id = Path.GetFileName(unit);
        // Must precede the reading of records below, which are addressed by this id: "units/intro"
        // is mounted as "intro".
        packs.Mount(id, report.PathOf(unit));
        Try(report, unit, () => PackMaker.DescribePack(report.PathOf(unit)));
        var languages = CheckCard(report, unit);
        var serializer = packs.Assets.Records.SerializerFor(new AssetReference(id, "scenario.json"));
        Try(report, $"{unit}/scenario.json", () => report.ReadObject<Scenario>($"{unit}/scenario.json", serializer));
        var terms = TermsCheck.ReadTermsOf(report, unit);
        foreach (var (file, json) in report.ReadUnit(unit))
        {
            // Cuts off the unit and its slash: "units/intro/scripts/a.json" becomes
            // "scripts/a.json", the form that asset references take.
            string path = file[(unit.Length + 1)..];
            if (_noGraphs.Contains(path))
                continue;
            Try(report, file, () =>
            {
                // A file without a type is read as a graph. A script whose speech names a missing
                // file gets one finding here instead of one for each line and language.
                if ((string?)json["type"] is not { } type) // Records name their type.
                    GraphReader.Check(report, file, terms, serializer);
                else if (type == nameof(Script) && json["speech"] is JValue speech && !File.Exists(report.PathOf($"{unit}/{speech}")))
                    report.Add(file, 0, "nothing in it is spoken yet: ./run speak");
                else if (type == nameof(Script))
                    CheckLines(report, unit, (Script)packs.Assets.Records.Get(new AssetReference(id, path), typeof(Script)), languages);
            });
        }
        if (Directory.Exists(report.PathOf($"{unit}/terms")))
            TermsCheck.CheckSource(report, $"{unit}/terms", languages);
    }

    /// <summary>Everything can be heard in each language, as it is written now.</summary>
    private static void CheckLines(ContentReport report, string unit, Script script, IReadOnlyList<string> languages)
    {
        if (script.Speech is not { } speech)
            return;
        foreach (var part in script.Sections.SelectMany(static section => section.Parts))
        {
            foreach (string language in languages.Except(_likeOthers))
            {
                string text = part.Texts.GetValueOrDefault(language, "");
                var captions = speech.Captions.GetValueOrDefault(language)?.GetValueOrDefault(part.Id) ?? [];
                // Captions are joined by single spaces, so "Good" and "morning" match "Good
                // morning" but not "Good morning!": a text changed after it was spoken is
                // reported.
                bool isSpoken = text == string.Join(' ', captions.Select(static caption => caption.Part))
                    && File.Exists(report.PathOf($"{unit}/{speech.ClipOf(language, part.Id).Path}"));
                // An empty text equals an empty list of captions, hence its own test. Parts
                // without a character need no recording.
                if (part.Character.Length > 0 && (text.Length == 0 || !isSpoken))
                    report.Add($"{unit}/{script.Origin.Path}", 0, $"line \"{part.Id}\" is not spoken in \"{language}\": ./run speak");
            }
        }
    }

    /// <returns>The languages that the unit is for.</returns>
    private static IReadOnlyList<string> CheckCard(ContentReport report, string unit)
    {
        string file = $"{unit}/{ScenarioManifest.CardFile}";
        var serializer = StrictContracts.MakeSerializer(new AssetReferenceConverter(""));
        if (report.ReadObject<UnitInfo>(file, serializer) is not { } card)
        {
            // Whatever else is wrong with it, it may say the languages.
            var json = report.ReadObject(file);
            // An unreadable card yields no languages, which spares findings that would only follow
            // from it.
            return json.Count == 0 ? [] : json["supportedLocales"]?.Select(static language => $"{language}").ToList() ?? Locales.GetSupportedLanguageCodes();
        }
        var languages = card.SupportedLocales is { Length: > 0 } own ? own : Locales.GetSupportedLanguageCodes();
        if (!File.Exists(report.PathOf($"{unit}/{card.PreviewImage}")))
            report.Add(file, 0, $"there is no picture \"{card.PreviewImage}\"");
        foreach (string name in new[] { "name", "description" })
        {
            // With "en", "de" and "en-US" as languages and a name in "en" only, just "de" is
            // reported.
            foreach (string language in languages.Except([.. _likeOthers, .. card.Texts.GetValueOrDefault(name)?.Keys ?? Enumerable.Empty<string>()]))
                report.Add(file, 0, $"the {name} is missing in \"{language}\"");
        }
        return languages;
    }

    /// <summary>What stands in other files of a pack reports by itself what is wrong.</summary>
    private static void Try(ContentReport report, string file, Action read)
    {
        // Other exceptions pass through and end the whole run.
        try
        {
            read();
        }
        catch (PackException error)
        {
            report.Add(file, 0, error);
        }
        catch (ContentException)
        {
            // Texts, which are checked by themselves.
        }
    }
}
