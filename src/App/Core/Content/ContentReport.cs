using Mirevo.Engine.Packs;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Core.Content;

/// <summary>Reads content files for the checks and collects what is wrong. File names are paths below the content folder.</summary>
public sealed class ContentReport(string root)
{
    private readonly List<ContentFault> _faults = [];

    public IReadOnlyList<ContentFault> Faults => _faults;

    public void Add(string file, int line, string text) => _faults.Add(new ContentFault(file, line, text));

    public void Add(string file, JToken at, string text) => Add(file, LineOf(at), text);

    public string PathOf(string file) => Path.Combine(root, file);

    public IReadOnlyList<string> Folders(string folder) => List(folder, Directory.GetDirectories);

    /// <summary>The JSON files of a folder.</summary>
    public IReadOnlyList<string> Files(string folder) => List(folder, static path => Directory.GetFiles(path, "*.json"));

    /// <summary>
    /// The JSON objects of a unit by their files, however deep they lie, without its texts and clips. Other files hold lists of
    /// texts, which components show.
    /// </summary>
    public Dictionary<string, JObject> ReadUnit(string unit)
    {
        var objects = new Dictionary<string, JObject>();
        foreach (string file in UnitFiles(unit))
        {
            if (!File.ReadAllText(PathOf(file)).TrimStart().StartsWith('['))
                objects[file] = ReadObject(file);
            else if (ReadArray(file).FirstOrDefault(static one => one.Type != JTokenType.String) is { } other)
                Add(file, other, "a file with a list can only hold texts");
        }
        return objects;
    }

    /// <summary>The JSON object of a file with its line numbers; empty if it cannot be read.</summary>
    public JObject ReadObject(string file) => Read(file, JObject.Load) ?? [];

    /// <summary>The same for a file with a list.</summary>
    public JArray ReadArray(string file) => Read(file, JArray.Load) ?? [];

    /// <summary>The record of a file, or null if it is at fault.</summary>
    public T? ReadObject<T>(string file, JsonSerializer serializer) where T : class
    {
        T? value = null;
        if (Read(file, JObject.Load) is { } json)
            Try(file, json, () => value = json.ToObject<T>(serializer));
        return value;
    }

    /// <summary>The records of a file; those at fault are left out.</summary>
    public List<T> ReadList<T>(string file, params JsonConverter[] converters)
    {
        var serializer = StrictContracts.MakeSerializer(converters);
        var records = new List<T>();
        foreach (var token in Read(file, JArray.Load) ?? [])
            Try(file, token, () => records.Add(token.ToObject<T>(serializer)!));
        return records;
    }

    /// <summary>Turns what cannot be read of a token into a fault.</summary>
    /// <param name="what">Names the token where its line alone says too little.</param>
    public void Try(string file, JToken token, Action read, string what = "")
    {
        try
        {
            read();
        }
        catch (JsonException error)
        {
            Add(file, token, error, what);
        }
        catch (PackException error)
        {
            Add(file, LineOf(token), error, what);
        }
    }

    /// <summary>Whatever cannot be read is at fault itself; what is not there, the file that refers to it.</summary>
    /// <param name="file">The one that was read first.</param>
    public void Add(string file, int line, PackException error, string what = "")
    {
        Exception reason = error;
        while (reason is PackException { File: { } damaged, InnerException: { } inner })
        {
            if (!File.Exists(damaged))
            {
                string folder = Path.GetDirectoryName(PathOf(file))!;
                Add(file, line, $"{what}there is no file \"{Path.GetRelativePath(folder, damaged).Replace('\\', '/')}\"");
                return;
            }
            (file, line, reason, what) = (Path.GetRelativePath(root, damaged).Replace('\\', '/'), LineOf(inner), inner, "");
        }
        Add(file, line, what + (reason is JsonException json ? StrictContracts.Explain(json) : reason.Message));
    }

    /// <param name="token">Where the fault is, if it does not say so itself.</param>
    public void Add(string file, JToken token, JsonException error, string what = "")
    {
        int line = LineOf(error);
        Add(file, line > 0 ? line : LineOf(token), what + StrictContracts.Explain(error));
    }

    private static int LineOf(Exception error) => error switch
    {
        JsonSerializationException fault => fault.LineNumber,
        JsonReaderException fault => fault.LineNumber,
        _ => 0,
    };

    private static int LineOf(JToken token) => ((IJsonLineInfo)token).LineNumber;

    private IEnumerable<string> UnitFiles(string folder) =>
        [.. Files(folder), .. Folders(folder).Where(static inner => Path.GetFileName(inner) is not ("terms" or "speech")).SelectMany(UnitFiles)];

    private T? Read<T>(string file, Func<JsonReader, JsonLoadSettings, T> load) where T : JContainer
    {
        try
        {
            string text = File.ReadAllText(PathOf(file));
            if (text.IndexOf('\uFFFD', StringComparison.Ordinal) is >= 0 and var at)
                Add(file, text.AsSpan(0, at).Count('\n') + 1, "a letter cannot be read: save the file as UTF-8");
            using var reader = new JsonTextReader(new StringReader(text));
            var json = load(reader, new() { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error });
            foreach (var nothing in json.DescendantsAndSelf().Where(static one => one is { Type: JTokenType.Null, Parent: JArray }).ToList())
            {
                Add(file, nothing, "a list cannot hold null");
                nothing.Remove();
            }
            return json;
        }
        catch (JsonReaderException error)
        {
            Add(file, error.LineNumber, StrictContracts.Explain(error));
        }
        catch (IOException) when (!File.Exists(PathOf(file)))
        {
            Add(file, 0, "there is no such file");
        }
        catch (IOException error)
        {
            Add(file, 0, error.Message);
        }
        return null;
    }

    private string[] List(string folder, Func<string, string[]> list) => !Directory.Exists(PathOf(folder))
        ? []
        : [.. list(PathOf(folder)).Select(path => Path.GetRelativePath(root, path).Replace('\\', '/')).Order(StringComparer.Ordinal)];
}
