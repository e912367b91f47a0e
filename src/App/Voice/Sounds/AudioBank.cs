using Mirevo.Core.Content;
using Mirevo.Engine.Hosting;

namespace Mirevo.Voice.Sounds;

/// <summary>The sounds of the application, or of a scene.</summary>
public sealed class AudioBank(IReadOnlyList<Sound> sounds)
{
    private readonly ILookup<SoundID, Sound> _variants = sounds.ToLookup(static sound => (SoundID)sound.Name);

    /// <summary>Reads a content file that lists sounds; their clips lie beside it.</summary>
    public static AudioBank Load(string name) =>
        new(ContentFile.Read<List<Sound>>(name, new AudioClipConverter(Path.GetDirectoryName(ContentFolder.PathOf(name))!)));

    public bool Contains(SoundID id) => _variants.Contains(id);

    /// <summary>A variant of a sound that this bank has; numbers beyond the last start again.</summary>
    public Sound GetSound(SoundID id, int index)
    {
        var variants = _variants[id];
        return variants.ElementAt(index % variants.Count());
    }
}
