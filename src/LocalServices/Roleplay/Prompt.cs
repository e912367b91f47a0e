using System.Text.Json.Nodes;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>What a language model is asked: a file of content/prompts, named as clients ask for it.</summary>
internal sealed record Prompt
{
    private const int MostTries = 2;

    public required string[] Ask { get; init; }

    /// <summary>The members that its answer must have, each with what it holds.</summary>
    public Dictionary<string, string> Answer { get; init; } = [];

    /// <returns>Null if there is no such file.</returns>
    public static Prompt? Find(string contentFolder, string name) => PartnerFile.Read<Prompt>(contentFolder, name, "prompts");

    /// <param name="about">What the answer is to be about.</param>
    /// <returns>Null if the model leaves something out, also when it is asked again.</returns>
    public async Task<JsonObject?> Send(ChatService service, JsonObject about, string language, CancellationToken end)
    {
        string members = string.Join(", ", Answer.Select(static member => $"\"{member.Key}\": {member.Value}"));
        ChatMessage[] messages =
        [
            new("system", $"{string.Join('\n', Ask)}\n\nSpeak {language}.\nAnswer with a JSON object and nothing else. It has: {members}"),
            new("user", about.ToJsonString(ModelPartner.Readable)),
        ];
        for (int i = 0; i < MostTries; i++)
        {
            if (ModelPartner.FindObject(await service.Complete(messages, end)) is { } reply && Answer.Keys.All(reply.ContainsKey))
                return reply;
        }
        return null;
    }
}
