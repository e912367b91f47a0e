using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Engine.Packs.Assets;

/// <summary>Reads records and gives the same object to all who refer to one. It serves any thread.</summary>
public sealed class RecordLibrary
{
    private readonly Lock _turn = new();
    private readonly Func<AssetReference, string> _pathOf;

    // Weak: a record is shared for as long as anybody uses it.
    private readonly Dictionary<string, WeakReference<DataRecord>> _shared = [];

    internal RecordLibrary(Func<AssetReference, string> pathOf) => _pathOf = pathOf;

    /// <summary>Makes what reads a file, which it is told the path of.</summary>
    public Func<string, JsonSerializer> MakeSerializer { get; set; } = static _ => JsonSerializer.CreateDefault();

    /// <summary>Reads what stands in a file of a pack, references to its other files included.</summary>
    public JsonSerializer SerializerFor(AssetReference reference)
    {
        var serializer = MakeSerializer(_pathOf(reference));
        serializer.Converters.Add(new RecordConverter(this, reference.Pack));
        serializer.Converters.Add(new AssetReferenceConverter(reference.Pack));
        return serializer;
    }

    /// <summary>The one object of this file.</summary>
    public DataRecord Get(AssetReference reference, Type expected)
    {
        lock (_turn)
        {
            if (!_shared.TryGetValue(_pathOf(reference), out var known) || !known.TryGetTarget(out var record))
                return Read(reference, expected, isShared: true);
            return expected.IsInstanceOfType(record)
                ? record
                : throw new PackException($"{reference} is a {record.GetType().Name}, not a {expected.Name}");
        }
    }

    /// <summary>A new object, for data that changes while it is used. What it refers to is shared all the same.</summary>
    public DataRecord GetNew(AssetReference reference, Type expected)
    {
        lock (_turn)
            return Read(reference, expected, isShared: false);
    }

    private DataRecord Read(AssetReference reference, Type expected, bool isShared)
    {
        string path = _pathOf(reference);
        try
        {
            var data = JObject.Parse(File.ReadAllText(path));
            var record = RecordConverter.Make(data, expected);
            record.Origin = reference;
            // Before it is filled: records may refer to each other in a circle.
            if (isShared)
                _shared[path] = new(record);
            SerializerFor(reference).Populate(data.CreateReader(), record);
            return record;
        }
        catch (Exception error) when (error is JsonException or PackException or IOException)
        {
            if (isShared)
                _shared.Remove(path);
            throw new PackException($"{reference}: {error.Message}", path, error);
        }
    }
}
