using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Core.Content;

/// <summary>Reads content files for the checks and collects what is wrong. All paths are below the content folder.</summary>
public sealed class ContentReport(string root)
{
    private readonly List<ContentFault> _faults = [];

    public IReadOnlyList<ContentFault> Faults => _faults;

    public void Add(string file, int line, string text) => _faults.Add(new ContentFault(file, line, text));

    public void Add(string file, JToken at, string text) => Add(file, ((IJsonLineInfo)at).LineNumber, text);

    public bool Exists(string file) => File.Exists(Path.Combine(root, file));

    public IReadOnlyList<string> Folders(string folder) => List(folder, Directory.GetDirectories);

    public IReadOnlyList<string> Files(string folder) => List(folder, path => Directory.GetFiles(path, "*.json"));

    /// <summary>The text as JSON with its line numbers; null if it cannot be read.</summary>
    public JToken? ReadJson(string file)
    {
        try
        {
            using var reader = new JsonTextReader(File.OpenText(Path.Combine(root, file)));
            return JToken.Load(reader, new JsonLoadSettings
            {
                DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error,
            });
        }
        catch (JsonReaderException error)
        {
            Add(file, error.LineNumber, error.Message);
        }
        catch (IOException error)
        {
            Add(file, 0, error.Message);
        }
        return null;
    }

    /// <summary>Reads a record; unknown and missing members are faults.</summary>
    public T? Read<T>(string file) where T : class => ReadJson(file) is { } json ? Read<T>(file, json) : null;

    public T? Read<T>(string file, JToken json) where T : class
    {
        var serializer = new JsonSerializer { MissingMemberHandling = MissingMemberHandling.Error };
        bool isSound = true;
        serializer.Error += (_, details) =>
        {
            // A fault is raised again for each object around it.
            if (details.CurrentObject == details.ErrorContext.OriginalObject)
                Add(file, LineOf(details.ErrorContext.Error, json), details.ErrorContext.Error.Message);
            details.ErrorContext.Handled = true;
            isSound = false;
        };
        var value = json.ToObject<T>(serializer);
        return isSound ? value : null;
    }

    private static int LineOf(Exception error, JToken json) =>
        error is JsonSerializationException { LineNumber: > 0 } fault ? fault.LineNumber : ((IJsonLineInfo)json).LineNumber;

    private string[] List(string folder, Func<string, string[]> list)
    {
        string path = Path.Combine(root, folder);
        return Directory.Exists(path)
            ? [.. list(path).Select(file => Path.GetRelativePath(root, file).Replace('\\', '/')).Order(StringComparer.Ordinal)]
            : [];
    }
}
