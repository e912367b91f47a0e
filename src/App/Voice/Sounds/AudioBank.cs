using Mirevo.Core.Content;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;

namespace Mirevo.Voice.Sounds;

/// <summary>The sounds of the application, or of a scene.</summary>
public sealed class AudioBank
{
    private readonly Lazy<ILookup<SoundID, Sound>> _variants;

    public AudioBank(IReadOnlyList<Sound> sounds) : this(() => sounds)
    {
    }

    private AudioBank(Func<IReadOnlyList<Sound>> read) =>
        _variants = new(() => read().ToLookup(static sound => (SoundID)sound.Name));

    /// <summary>
    /// Reads a content file that lists sounds; their clips lie beside it. That happens in the background: the first sound
    /// waits for it if need be.
    /// </summary>
    public static AudioBank Load(string name)
    {
        var bank = new AudioBank(() =>
            ContentFile.Read<List<Sound>>(name, new AudioClipConverter(Path.GetDirectoryName(ContentFolder.PathOf(name))!)));
        Task.Run(() => bank._variants.Value).Forget($"Reading {name}");
        return bank;
    }

    public bool Contains(SoundID id) => _variants.Value.Contains(id);

    /// <summary>A variant of a sound that this bank has; numbers beyond the last start again.</summary>
    public Sound GetSound(SoundID id, int index)
    {
        var variants = _variants.Value[id];
        return variants.ElementAt(index % variants.Count());
    }
}
