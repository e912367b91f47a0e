namespace Mirevo.Core.Content;

/// <summary>Deployment options can be read and told apart.</summary>
public sealed class DeploymentOptionsCheck : ContentCheck
{
    private const string File = "deployment_options.json";

    public override void Run(ContentReport report)
    {
        if (report.Read<List<DeploymentOptions>>(File) is not { } options)
            return;
        if (options.Count == 0)
            report.Add(File, 0, "there is no option to start with");
        foreach (var repeated in options.CountBy(static option => option.Id).Where(static count => count.Value > 1))
            report.Add(File, 0, $"\"{repeated.Key}\" stands here {repeated.Value} times");
    }
}
