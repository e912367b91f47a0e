using Mirevo.Core.Content;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection.Steps;

/// <summary>Who is to choose a checkpoint has some to choose from, or can go on without.</summary>
public sealed class CheckpointsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        foreach (string unit in report.Folders(ScenarioManifest.Folder))
        {
            var files = report.ReadUnit(unit);
            var scenario = files.GetValueOrDefault($"{unit}/scenario.json");
            if ((string?)scenario?["checkpointMenuType"] == nameof(CheckpointMenuType.Modular))
                continue; // This menu has a button to go on.
            // It only lists those of the unit's own graph.
            var graph = files.GetValueOrDefault($"{unit}/{scenario?["graph"]}.json");
            if (graph?.SelectTokens($"$.nodes[?(@.kind == '{nameof(CheckpointNode)}')]").Any(static node => (bool?)node["fields"]?["appearsOnMenu"] != false) != false)
                continue;
            foreach (var (file, json) in files)
            {
                foreach (var node in json.SelectTokens($"$.nodes[?(@.kind == '{nameof(CheckpointSelectionNode)}')]").Where(static node => (bool?)node["fields"]?["showCloseButton"] != true))
                    report.Add(file, node, "the unit has no checkpoints to choose from: set \"showCloseButton\", or nobody gets on from here");
            }
        }
    }
}
