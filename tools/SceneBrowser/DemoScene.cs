using Mirevo.Engine;

namespace Mirevo.SceneBrowser;

/// <summary>
/// One small scene to look at and try. Every non-abstract subclass is in the browser; the tests run the same steps.
/// </summary>
public abstract class DemoScene
{
    /// <summary>What is typed after "./run scenes": lower case, words joined by "-".</summary>
    public abstract string Name { get; }

    /// <summary>What there is to see, in a sentence.</summary>
    public abstract string About { get; }

    /// <summary>What can be clicked, in order.</summary>
    public virtual IReadOnlyList<DemoStep> Steps => [];

    /// <summary>Fills the active scene.</summary>
    public abstract void Build(World world);

    public static IReadOnlyList<DemoScene> All() =>
        [.. typeof(DemoScene).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(DemoScene)) && !type.IsAbstract)
            .Select(static type => (DemoScene)Activator.CreateInstance(type)!)
            .OrderBy(static scene => scene.Name, StringComparer.Ordinal)];
}

/// <summary>Something to do in a scene, such as "sit down".</summary>
public sealed record DemoStep(string Label, Action Run);
