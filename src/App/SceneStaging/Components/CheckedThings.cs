/*
 * Checks the names in component data while it is deserialised: the serializer's field converter
 * gets this object and can ask it for objects, sounds and files. A name that passes yields null,
 * since nothing is loaded, and one that fails throws a JsonSerializationException, so null here
 * means accepted, not missing. Triggers are checked by CheckCall and cannot be run.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;
using Mirevo.Sessions.Scripts;
using Mirevo.UI;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Components;

/// <summary>Tells whether there is what components name, without any of it.</summary>
/// <param name="pack">The pack of the file.</param>
/// <param name="names">Null where none are known.</param>
internal sealed class CheckedThings(ContentReport report, string pack, HashSet<string> sounds, KnownNames? names) : INamedThings
{
    /// <summary>False for panels, whose parts are made later.</summary>
    public bool KnowsAll { get; set; }

    public JsonSerializer MakeSerializer() => StrictContracts.MakeSerializer(new FieldConverter(this), new ColourConverter(), new AssetReferenceConverter(pack));

    public object? FindObject(string name, Type type)
    {
        // Only the part before the first slash is checked: "Lena/Head" needs just "Lena" to be
        // known. A name that contains "{{" or starts with a slash passes unchecked.
        string first = name.Split('/')[0];
        if (KnowsAll && first.Length > 0 && names?.All.Contains(first) == false && !name.Contains("{{", StringComparison.Ordinal))
            throw new JsonSerializationException($"there is nobody and nothing named \"{first}\"; {Spelling.Suggest(first, names.All)}");
        return null;
    }

    public AudioClip? FindSound(string name)
    {
        // An extension marks a file; anything else has to be in the set of sounds.
        if (Path.HasExtension(name))
            return (AudioClip?)FindFile(name, typeof(AudioClip));
        return sounds.Contains(name) ? null : throw new JsonSerializationException($"there is no sound \"{name}\"; {Spelling.Suggest(name, sounds)}");
    }

    public object? FindFile(string name, Type type)
    {
        var file = AssetReference.Parse(name, pack);
        // One hit is enough, either under the pack's own name or below "units".
        bool isThere = new[] { $"{file.Pack}/{file.Path}", $"units/{file.Pack}/{file.Path}" }.Any(path => File.Exists(report.PathOf(path)));
        return isThere ? null : throw new JsonSerializationException($"there is no file \"{name}\"");
    }

    public void Run(IReadOnlyList<Trigger> triggers, object? handed) => throw new NotSupportedException();

    /// <exception cref="JsonSerializationException">Nothing can do what the trigger asks for.</exception>
    public void CheckCall(JObject trigger)
    {
        string call = $"{trigger["call"]}";
        if (!ComponentClass.All.Prepend(typeof(SceneObject)).Any(type => MemberCall.Find(type, call).Any()))
            throw new JsonSerializationException($"no component has a method or field \"{call}\"");
        // Called only for its exception; the result is null whenever it returns.
        FindObject($"{trigger["target"]}", typeof(SceneObject));
    }
}
