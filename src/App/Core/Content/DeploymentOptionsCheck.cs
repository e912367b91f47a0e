/*
 * Checks the launch options that could be read for repeated IDs and missing graph files;
 * ContentCheck.RunAll finds the class by reflection.
 */
namespace Mirevo.Core.Content;

/// <summary>Deployment options can be told apart, and their launch graphs are there.</summary>
public sealed class DeploymentOptionsCheck : ContentCheck
{
    private const string Name = "deployment_options.json";

    public override void Run(ContentReport report)
    {
        var options = report.ReadList<DeploymentOptions>(Name);
        // Also true if the file is missing or each record is faulty, so this adds to the faults
        // from reading.
        if (options.Count == 0)
            report.Add(Name, 0, "there is no option to start with");
        foreach (var repeated in options.CountBy(static option => option.ID).Where(static count => count.Value > 1))
            report.Add(Name, 0, $"\"{repeated.Key}\" stands here {repeated.Value} times");
        foreach (var option in options.Where(option => !File.Exists(report.PathOf($"graphs/{option.LaunchGraph}.json"))))
            report.Add(Name, 0, $"\"{option.ID}\" starts with a missing graph \"{option.LaunchGraph}\"");
    }
}
