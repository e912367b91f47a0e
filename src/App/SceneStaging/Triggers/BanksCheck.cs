/*
 * Goes through the JSON files of each unit folder and reports references that lead nowhere.
 * CheckArticles and CheckSlides walk the banks, report missing terms and layouts, and return the
 * ids they met; CheckTriggers then holds the references in the same unit against those ids. Find
 * does the searching for all of them, by property name at any depth. Ids are gathered anew for
 * each unit, so an entry in one unit does not satisfy a trigger in another.
 */
using Mirevo.Core.Content;
using Mirevo.SceneStaging.Screens.Layouts;
using Mirevo.Sessions.Units;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Triggers;

/// <summary>Articles, slides and documents of units are there, with their texts, and triggers ask for no others.</summary>
public sealed class BanksCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        foreach (string unit in report.Folders(ScenarioManifest.Folder))
        {
            var terms = TermsCheck.ReadTermsOf(report, unit);
            var files = report.ReadUnit(unit);
            // The articles are checked first, as the argument is evaluated before the call, and
            // their ids are then what the triggers may name.
            CheckTriggers(report, files, "journalBankID", CheckArticles(report, files, terms));
            var slides = CheckSlides(report, files, terms);
            CheckTriggers(report, files, "slideBankID", slides);
            CheckTriggers(report, files, "defaultSlideTemplate", slides);
            foreach (var (file, document) in Find(files, "pdfAsset"))
            {
                if (!File.Exists(report.PathOf($"{unit}/{document}")))
                    report.Add(file, document, $"there is no document \"{document}\"");
            }
        }
    }

    /// <returns>The ids that there are.</returns>
    private static HashSet<string> CheckArticles(ContentReport report, Dictionary<string, JObject> files, HashSet<string>? terms)
    {
        HashSet<string> ids = [];
        foreach (var (file, list) in Find(files, "journalTriggers"))
        {
            foreach (var article in list)
            {
                ids.Add((string?)article["id"] ?? "");
                string category = (string?)article["categoryID"] ?? "";
                // A leading slash marks a complete term and is cut off; anything else is put below
                // the common path. "/a/b" becomes "a/b", while "notes" becomes
                // "courseMenu/pda/section/notes".
                string section = category.StartsWith('/') ? category[1..] : $"courseMenu/pda/section/{category}";
                // If terms is null, the comparison yields null rather than false, so no term is
                // reported as missing.
                foreach (string term in new[] { $"{article["localisationID"]}/header", $"{article["localisationID"]}/text", section }.Where(term => terms?.Contains(term) == false))
                    report.Add(file, article, $"the term \"{term}\" is missing");
            }
        }
        return ids;
    }

    private static HashSet<string> CheckSlides(ContentReport report, Dictionary<string, JObject> files, HashSet<string>? terms)
    {
        HashSet<string> ids = [];
        foreach (var (file, list) in Find(files, "slideTriggers"))
        {
            foreach (var slide in list)
            {
                ids.Add((string?)slide["id"] ?? "");
                // A slide that names no layout, or an empty one, is not reported.
                if ((string?)slide["slidePrefab"] is { Length: > 0 } layout && SlideLayout.Make(layout) is null)
                    report.Add(file, slide, $"there is no slide layout \"{layout}\"");
                // The slash at the end keeps similar names apart: "intro/" is not satisfied by
                // "intro2/text". One term below it is enough.
                string root = $"{slide["localisationID"]}/";
                if (terms?.Any(term => term.StartsWith(root, StringComparison.Ordinal)) == false)
                    report.Add(file, slide, $"there are no terms below \"{root}\"");
            }
        }
        return ids;
    }

    private static void CheckTriggers(ContentReport report, Dictionary<string, JObject> files, string key, HashSet<string> ids)
    {
        // Ids that contain "{{" are passed over, since they are not compared as written.
        foreach (var (file, id) in Find(files, key).Where(found => !ids.Contains($"{found.Value}") && !$"{found.Value}".Contains("{{", StringComparison.Ordinal)))
            report.Add(file, id, $"\"{id}\" is in no bank of the unit");
    }

    /// <summary>
    /// Each match comes with the key of its file, so that reports can name the place.
    /// </summary>
    private static IEnumerable<(string File, JToken Value)> Find(Dictionary<string, JObject> files, string key) =>
        files.SelectMany(file => file.Value.Descendants().OfType<JProperty>().Where(property => property.Name == key).Select(property => (file.Key, property.Value)));
}
