using Mirevo.Engine;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Packs;
using Mirevo.Sessions.Packs;

namespace Mirevo.SceneStaging;

/// <summary>
/// Models that stay loaded, because the scene that shows them is built anew after each unit. A unit that plays with the same
/// ones shares them.
/// </summary>
internal sealed class KeptModels
{
    private readonly Dictionary<AssetReference, Task<Model?>> _models = [];

    public static KeptModels Of(World world) =>
        world.Services.Find<KeptModels>() ?? world.Services.Add(new KeptModels());

    public Task<Model?> Load(AssetReference reference)
    {
        if (!_models.TryGetValue(reference, out var model))
            _models[reference] = model = AddressablesManager.Current.LoadModelAsync(reference);
        return model;
    }
}
