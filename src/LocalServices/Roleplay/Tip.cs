using System.Text.Json.Nodes;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>Help for a learner who is stuck.</summary>
internal sealed record Tip(string Title, string Text)
{
    /// <summary>What a language model has written.</summary>
    public static Tip[] Read(JsonObject? answer) =>
    [
        .. (answer?["tips"] as JsonArray ?? []).OfType<JsonObject>()
            .Select(static tip => new Tip($"{tip["title"]}", $"{tip["text"]}"))
            .Where(static tip => tip.Text.Length > 0),
    ];
}

/// <summary>Tips that are written out, by what the other side waits for: content/partners/tips.json.</summary>
/// <param name="Text">"{line}" stands for what was said last.</param>
internal sealed record WrittenTip(Dictionary<string, string> Title, Dictionary<string, string> Text)
{
    public Tip With(string line, string language) => new(Title[language], Text[language].Replace("{line}", line));
}
