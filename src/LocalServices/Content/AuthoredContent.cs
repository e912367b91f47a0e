using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;
using Mirevo.Engine.Packs;

namespace Mirevo.LocalServices.Content;

/// <summary>Reads what authors write. What they have broken is told once and left out, and all the rest goes on.</summary>
internal sealed class AuthoredContent(Action<string> log)
{
    private static readonly JsonDocumentOptions _asForgivingAsTheApplication =
        new() { AllowDuplicateProperties = false, AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    private readonly ConcurrentDictionary<string, bool> _told = [];

    /// <summary>Null if the file is damaged.</summary>
    public JsonObject? ReadObject(string file) => Try(file, () =>
        JsonNode.Parse(File.ReadAllText(file), documentOptions: _asForgivingAsTheApplication)?.AsObject());

    /// <summary>Null if anything is wrong with the file or folder.</summary>
    public T? Try<T>(string path, Func<T?> read) where T : class
    {
        try
        {
            return read();
        }
        catch (Exception error) when (error is JsonException or Newtonsoft.Json.JsonException or InvalidOperationException or PackException or IOException)
        {
            string text = $"{path} is left out: {error.Message}";
            if (_told.TryAdd(text, true))
                log(text);
            return null;
        }
    }
}
