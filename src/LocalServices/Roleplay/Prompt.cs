namespace Mirevo.LocalServices.Roleplay;

/// <summary>What a language model is asked: a file of content/prompts, named as clients ask for it.</summary>
internal sealed record Prompt
{
    public required string[] Ask { get; init; }

    /// <summary>The members that its answer must have.</summary>
    public string[] Answer { get; init; } = [];

    /// <returns>Null if there is no such file.</returns>
    public static Prompt? Find(string contentFolder, string name) => PartnerFile.Read<Prompt>(contentFolder, name, "prompts");
}
