/*
 * Finds steps that name a unit which does not exist. Folder names under the manifest's folder
 * serve as the known ids, and the moduleID of each step of the listed kinds is compared with them,
 * case included.
 */
using Mirevo.Core.Content;
using Mirevo.Sessions.Steps;
using Newtonsoft.Json.Linq;

namespace Mirevo.Sessions.Units;

/// <summary>Units that are played as a part of others are there.</summary>
public sealed class PlayedUnitsCheck : ContentCheck
{
    private static readonly string[] _kinds = [nameof(ExerciseNode), nameof(LaunchModuleNode)];

    public override void Run(ContentReport report)
    {
        var units = report.Folders(ScenarioManifest.Folder);
        string[] known = [.. units.Select(static folder => Path.GetFileName(folder))];
        foreach (var (file, json) in units.SelectMany(report.ReadUnit))
        {
            var steps = json.SelectTokens("$.nodes[*]").Where(static node => _kinds.Contains((string?)node["kind"]));
            // OfType drops steps whose JSON has no moduleID, so only ids that are written down get
            // reported.
            foreach (var id in steps.Select(static step => step["fields"]?["moduleID"]).OfType<JValue>().Where(id => !known.Contains($"{id}")))
                report.Add(file, id, $"there is no unit \"{id}\"; {Spelling.Suggest($"{id}", known)}");
        }
    }
}
