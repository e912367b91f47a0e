/*
 * Keeps running chats by ID and passes each learner turn to the one who answers it. Open picks a
 * partner, stores it and sends the first message through Answer, which later turns call with the
 * returned ID. A partner is a closure that holds its own history: a list of lines for a language
 * model, or a ScriptedChat for rules. Both give a JSON object, which Answer turns into text.
 */
using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;
using Mirevo.LocalServices.Speech;

namespace Mirevo.LocalServices.Roleplay.Chats;

/// <summary>Chats that units make of steps, turn by turn. They last as long as the services run.</summary>
internal sealed class ChatTalks(string contentFolder, SpeechServices speech)
{
    private readonly ConcurrentDictionary<string, Func<ChatTurn, CancellationToken, Task<JsonObject?>>> _open = new();

    /// <param name="prompt">Names who answers.</param>
    /// <param name="language">Its code.</param>
    /// <returns>Null if nobody can play this.</returns>
    public async Task<(string ID, string Reply)?> Open(string prompt, ChatTurn message, string language, string customisation, CancellationToken end)
    {
        if (FindPartner(prompt, language, customisation) is not { } partner)
            return null;
        string id = Database.NewID();
        // Stored before the first turn because Answer finds the partner only by its ID.
        _open[id] = partner;
        return await Answer(id, message, end) is { } reply ? (id, reply) : null;
    }

    /// <returns>Null if there is no such chat, or no answer.</returns>
    public async Task<string?> Answer(string id, ChatTurn message, CancellationToken end) =>
        _open.GetValueOrDefault(id) is { } partner ? (await partner(message, end))?.ToJsonString(ModelPartner.Readable) : null;

    private Func<ChatTurn, CancellationToken, Task<JsonObject?>>? FindPartner(string name, string language, string customisation)
    {
        // "fr-CA" becomes "fr"; the model still gets the full code.
        string code = language.Split('-')[0];
        // With a chat service set up, a missing prompt gives null and does not fall back to a
        // script.
        if (ChatService.IsIn(speech.Settings))
            return Prompt.Find(contentFolder, name) is { } prompt ? AskModel(prompt, language, customisation) : null;
        if (ChatScript.Find(contentFolder, name) is not { } script)
            return null;
        // Made once per chat, outside the lambda, so that turns and used lines carry over. Echo
        // decides the language for all the script's texts.
        var chat = new ScriptedChat(script, script.Echo.ContainsKey(code) ? code : "en");
        return (message, _) =>
        {
            // Null means that all was heard well; "" stays "", so nothing is quoted.
            var (text, tone, result) = chat.Answer(message.Message, message.Quotable ?? message.Message);
            return Task.FromResult<JsonObject?>(new JsonObject
            {
                ["message"] = text,
                ["emotional_tone"] = tone,
                ["emotional_intensity"] = "1",
                ["result"] = result,
            });
        };
    }

    private Func<ChatTurn, CancellationToken, Task<JsonObject?>> AskModel(Prompt prompt, string language, string customisation)
    {
        var talk = new List<string>();
        return async (message, end) =>
        {
            // Unclear only if Quotable is "" while Message has text.
            bool isClear = message.Quotable is null or { Length: > 0 } || message.Message.Length == 0;
            talk.Add($"LEARNER{(isClear ? "" : " (heard badly, do not quote)")}: {message.Message}");
            var reply = await prompt.Send(
                new ChatService(speech.Settings, speech.Web), new JsonObject { ["who"] = customisation, ["talk"] = JsonSerializer.Serialize(talk) }, language, end);
            // Each request sends the whole talk, so the model's own replies must be in it too.
            talk.Add($"YOU: {reply?["message"]}");
            return reply;
        };
    }
}
