using Mirevo.Core.Content;
using Mirevo.Engine.Drawing.Models;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Components;

/// <summary>The objects and people that a room or unit has, as far as its files tell.</summary>
internal sealed class KnownNames(ContentReport report)
{
    private readonly HashSet<string> _names = ["User", SceneNames.Camera];
    private readonly HashSet<string> _models = [];

    public IReadOnlySet<string> All => _names;

    /// <summary>Everybody and everything that a file names where it brings them in.</summary>
    public void AddFrom(JObject file)
    {
        foreach (var value in file.Descendants().OfType<JProperty>())
        {
            if (value.Name is "character" or "new" or "path" && value.Value is JValue { Value: string name })
                _names.Add(name);
            else if (value is { Name: "distractions", Value: JObject sounds })
                _names.UnionWith(sounds.Properties().Select(static sound => sound.Name));
            else if (value.Value is JValue { Value: string model } && model.EndsWith(".glb", StringComparison.Ordinal))
                AddModel(model.Replace(':', '/'));
        }
    }

    public void AddModel(string file)
    {
        if (_models.Add(file) && File.Exists(report.PathOf(file)))
            _names.UnionWith(ModelFile.ReadNodes(report.PathOf(file)).Select(static node => $"{node["name"]}"));
    }
}
