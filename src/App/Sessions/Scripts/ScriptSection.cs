namespace Mirevo.Sessions.Scripts;

/// <summary>Lines that are played together.</summary>
public sealed record ScriptSection
{
    public string ID { get; init; } = "";

    public List<SpeechPart> Parts { get; init; } = [];

    public SpeechPart? GetByID(string id) => Parts.Find(part => part.Id == id);

    /// <summary>-1 if there is none.</summary>
    public int GetIndexByID(string id) => Parts.FindIndex(part => part.Id == id);

    public SpeechPart GetRandomPart() => Parts[Random.Shared.Next(Parts.Count)];
}
