using Mirevo.Core.Content;
using Mirevo.Engine.Packs.Assets;
using Mirevo.Sessions.Units;

namespace Mirevo.Accounts;

/// <summary>Every exercise is found by a skill.</summary>
public sealed class ContentTagsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        var serializer = StrictContracts.MakeSerializer(new AssetReferenceConverter(""));
        foreach (string unit in report.Folders(ScenarioManifest.Folder))
        {
            string file = $"{unit}/{ScenarioManifest.CardFile}";
            if (report.ReadObject<UnitInfo>(file, serializer) is { Type: UnitType.Exercise } card && !card.Tags.Intersect(ContentTags.Tags).Any())
                report.Add(file, 0, $"none of the tags is a skill that exercises are found by: {string.Join(", ", ContentTags.Tags)}");
        }
    }
}
