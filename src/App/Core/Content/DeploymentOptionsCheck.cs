namespace Mirevo.Core.Content;

/// <summary>Deployment options can be read and told apart.</summary>
public sealed class DeploymentOptionsCheck : ContentCheck
{
    private const string File = "deployment_options.json";

    public override void Run(ContentReport report)
    {
        var options = report.ReadList<DeploymentOptions>(File);
        if (options.Count == 0)
            report.Add(File, 0, "there is no option to start with");
        foreach (var repeated in options.CountBy(static option => option.ID).Where(static count => count.Value > 1))
            report.Add(File, 0, $"\"{repeated.Key}\" stands here {repeated.Value} times");
    }
}
