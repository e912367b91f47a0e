using Mirevo.Engine;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;

namespace Mirevo.SceneStaging;

/// <summary>Models that stay loaded, because the scene that shows them is built anew after each unit.</summary>
internal sealed class KeptModels
{
    private readonly Dictionary<string, Task<Model>> _models = [];

    public static KeptModels Of(World world) =>
        world.Services.Find<KeptModels>() ?? world.Services.Add(new KeptModels());

    /// <param name="name">Such as "rooms/office".</param>
    public Task<Model> Load(string name)
    {
        if (!_models.TryGetValue(name, out var model))
            _models[name] = model = ModelFile.LoadAsync(ContentFolder.PathOf($"{name}.glb"));
        return model;
    }
}
