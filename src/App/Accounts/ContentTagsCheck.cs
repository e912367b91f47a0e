/*
 * Walks the unit folders once, reports exercises without a known skill and gathers the tags of all
 * exercises on the way. Only after the walk can it tell which skills have no exercise.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.Packs.Assets;
using Mirevo.Sessions.Units;

namespace Mirevo.Accounts;

/// <summary>Every exercise is found by a skill, and every skill leads to an exercise.</summary>
public sealed class ContentTagsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        var serializer = StrictContracts.MakeSerializer(new AssetReferenceConverter(""));
        var found = new HashSet<string>();
        foreach (string unit in report.Folders(ScenarioManifest.Folder))
        {
            string file = $"{unit}/{ScenarioManifest.CardFile}";
            // Cards that cannot be read as a unit, or are no exercises, are passed over.
            if (report.ReadObject<UnitInfo>(file, serializer) is not { Type: UnitType.Exercise } card)
                continue;
            if (!card.Tags.Intersect(ContentTags.Tags).Any())
                report.Add(file, 0, $"none of the tags is a skill that exercises are found by: {string.Join(", ", ContentTags.Tags)}");
            found.UnionWith(card.Tags);
        }
        // If no tags were gathered this stays silent, rather than listing every skill as missing.
        if (found.Count > 0 && ContentTags.Tags.Except(found).ToList() is { Count: > 0 } empty)
            report.Add(ScenarioManifest.Folder, 0, $"no exercise has these skills among its tags: {string.Join(", ", empty)}");
    }
}
