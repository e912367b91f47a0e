/*
 * Resolves the names in component fields against the running scene, the sound bank and the content
 * packs. FieldConverter asks it while fields are read, and their handlers come back to it through
 * Run when an event fires. What may still appear is answered with NotThereYetException and a
 * question to ask again; what cannot be mended by waiting is a JsonSerializationException.
 * InstalledComponent relies on this difference to wait or give up.
 */
using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Voice.Sounds;
using Mirevo.UI;
using Newtonsoft.Json;
using SkiaSharp;

namespace Mirevo.SceneStaging.Components;

/// <summary>What names mean to a component that begins now.</summary>
/// <param name="place">The room, unit or panel that the component belongs to.</param>
internal sealed class LiveThings(SceneObject place, string pack) : INamedThings
{
    /// <summary>
    /// The type is part of the key because each load is cast back to its AssetLoad&lt;T&gt;.
    /// </summary>
    private readonly Dictionary<(Type Kind, string Name), object> _loads = [];

    /// <summary>Gets the calls of triggers that name no target. Before it is known, that is the place.</summary>
    public SceneObject? Self { get; set; }

    /// <summary>
    /// The converters hold this object and the pack, so names are resolved from this place and
    /// references are parsed against this pack.
    /// </summary>
    public JsonSerializer MakeSerializer() => StrictContracts.MakeSerializer(new FieldConverter(this), new ColourConverter(), new AssetReferenceConverter(pack));

    /// <param name="onlyBelow">Not beyond the place.</param>
    public SceneObject FindObject(string name, bool onlyBelow = false)
    {
        string[] path = name.Split('/');
        // The exception carries the same search, so the caller can ask cheaply whether a new try
        // is worth it.
        return Find() ?? throw new NotThereYetException($"there is no \"{name}\"", () => Find() is not null);

        SceneObject? Find() => onlyBelow ? SceneNames.FindPart(path, place) : SceneNames.Find(path, place);
    }

    public object? FindObject(string name, Type type)
    {
        var item = FindObject(name);
        if (type == typeof(SceneObject))
            return item;
        if (type == typeof(Transform))
            return item.Transform;
        // Looks on the object and below it, inactive ones too, and takes the first that is of the
        // type or derived from it.
        return Find() ?? throw new NotThereYetException($"\"{name}\" has no {type.Name}", () => Find() is not null);

        Component? Find() => item.FindAllInChildren<Component>(inactive: true).Find(type.IsInstanceOfType);
    }

    public AudioClip? FindSound(string name)
    {
        // An extension marks a file, as in "door.ogg"; "door" is looked up in the sound bank. A
        // sound unknown there is a lasting fault, not something to wait for.
        if (Path.HasExtension(name))
            return Load<AudioClip>(name);
        return AudioController.Instance?.GetSound(name)?.Clip ?? throw new JsonSerializationException($"there is no sound \"{name}\"");
    }

    public object? FindFile(string name, Type type)
    {
        if (type == typeof(SKImage))
            return Load<SKImage>(name);
        if (type == typeof(JsonStringList))
            return Load<JsonStringList>(name);
        // Any type not named here is loaded as a model, so a new file type in FieldConverter needs
        // its own case.
        return type == typeof(Texture) ? Load<Texture>(name) : Load<Model>(name);
    }

    public void Run(IReadOnlyList<Trigger> triggers, object? handed)
    {
        foreach (var trigger in triggers)
            TriggerManager.InitTrigger(trigger, handed, this);
    }

    public void Call(Trigger trigger, object? handed)
    {
        // Targets are looked up at the time of the call, so objects that came later are found. One
        // that is missing is logged, since no reader is there to catch an exception.
        if ((trigger.Target.Length == 0 ? Self ?? place : SceneNames.Find(trigger.Target, place)) is { } target)
            MemberCall.Run(target, trigger, handed, MakeSerializer());
        else
            Log.Error("Triggers", $"{trigger.Call}: there is no \"{trigger.Target}\"");
    }

    /// <summary>For scripts and steps, which belong to the unit.</summary>
    public static LiveThings? OfUnit() => HookManager.Instance is { } hooks
        ? new LiveThings(hooks.Object, ScenarioManager.Instance?.CurrentScenario?.ID ?? "")
        : null;

    private T Load<T>(string name) where T : class
    {
        // The first call starts the load and throws NotThereYetException unless the asset is there
        // at once. A later try finds the same load here and returns its asset; without the entry,
        // each try would ask the packs again.
        if (!_loads.TryGetValue((typeof(T), name), out object? known))
            _loads[(typeof(T), name)] = known = place.World.Services.Get<ContentPacks>().Load<T>(AssetReference.Parse(name, pack));
        var load = (AssetLoad<T>)known;
        // Done without an asset means that the load failed, which is final; not done means wait
        // until IsDone.
        return load.Asset ?? throw (load.IsDone
            ? new JsonSerializationException($"{load.Reference} cannot be loaded")
            : new NotThereYetException($"{load.Reference} was not loaded", () => load.IsDone));
    }
}
