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
        string[] known = [.. report.Folders(ScenarioManifest.Folder).Select(static folder => Path.GetFileName(folder))];
        foreach (var (file, json) in report.Folders(ScenarioManifest.Folder).SelectMany(report.ReadUnit))
        {
            foreach (var unit in json.SelectTokens("$.nodes[*]").Where(static node => _kinds.Contains((string?)node["kind"])).Select(static node => node["fields"]?["moduleID"]).OfType<JValue>())
            {
                if (!known.Contains($"{unit}"))
                    report.Add(file, unit, $"there is no unit \"{unit}\"; {Spelling.Suggest($"{unit}", known)}");
            }
        }
    }
}
