using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Core.Texts;

/// <summary>Texts that are kept as a JSON array in a file of the content folder.</summary>
public sealed class JsonStringList : List<string>
{
    /// <summary>The texts have been replaced.</summary>
    public event Action? OnLoaded;

    /// <summary>Replaces the texts by those of the file. If it has none, they stay, and the log says why.</summary>
    public async Task LoadFromJson(string jsonPath)
    {
        if (await TextUtils.LoadText(jsonPath) is not { } text)
            return;
        string[]? texts = null;
        try
        {
            texts = JsonConvert.DeserializeObject<string[]>(text);
        }
        catch (JsonException error)
        {
            Log.Error("Texts", $"{jsonPath}: {error.Message}");
        }
        if (texts is null)
            return;
        Clear();
        AddRange(texts);
        OnLoaded?.Invoke();
    }
}
