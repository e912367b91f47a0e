using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.StepGraph.Files;

namespace Mirevo.StepGraph;

/// <summary>
/// The recipe for the objects of a step, one of which has its <see cref="Sequence"/>. All subclasses together are the
/// sequence bank. Properties that can be set are the fields that a graph may give.
/// </summary>
public abstract class StepTemplate
{
    /// <summary>What the graph puts on the parts of the panel while it is open.</summary>
    public List<ComponentEntry> Components { get; set; } = [];

    /// <summary>Where buttons of the template itself lead, beside the ways out of its node.</summary>
    public virtual IEnumerable<string> Ports => [];

    /// <summary>The texts that it cannot do without, whatever its node says.</summary>
    public virtual IEnumerable<string> Terms => [];

    /// <summary>What else would leave a learner stuck, for the check of authored graphs.</summary>
    public virtual IEnumerable<string> Problems => [];

    /// <param name="id">Name of the class without "Template": "Watch" for WatchTemplate.</param>
    public static StepTemplate? Find(string id)
    {
        var template = Kinds<StepTemplate>.Make($"{id}Template");
        if (template is null)
            Log.Warning("Steps", $"Could not find sequence {id} from sequenceBank.");
        return template;
    }

    /// <summary>Fills the root, which gets the sequence and covers the screen.</summary>
    public abstract void Build(SceneObject root);

    public SceneObject Instantiate(SceneObject parent) => new Template(GetType().Name, root =>
    {
        root.Add<Box>().Fill();
        Build(root);
        if (Components.Count > 0)
            root.World.Services.Get<IComponentInstaller>().Install(root, Components);
    }).Instantiate(parent);
}
