using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>Answers with the learner's language model, which is told who it is, and hears the whole talk each time.</summary>
/// <param name="tips">Asks for help for the learner.</param>
/// <param name="persona">What holds for everybody.</param>
/// <param name="customisation">Who they are, what happened, what they want.</param>
/// <param name="tones">The moods that voices know.</param>
/// <param name="language">Its name, such as "French (Canadian)".</param>
/// <param name="opening">What the model is told in place of the learner's words if it speaks first.</param>
internal sealed partial class ModelPartner(
    ChatService service, Prompt tips, IEnumerable<string> persona, JsonObject customisation, IReadOnlyList<string> cast, IReadOnlyCollection<string> tones, string language,
    string opening = "(The learner has sat down, and you have greeted each other. Say what brings you here.)")
    : IPartner
{
    private const string UsualTone = "chat";
    private const float UsualScore = 0.6f;

    internal static readonly JsonSerializerOptions Readable = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        WriteIndented = true,
    };

    private readonly List<ChatMessage> _talk = [];

    /// <summary>The same as others would have heard it.</summary>
    private readonly List<string> _heard = [];

    private string _speaker = cast[0];

    public Task<Turn> Begin(LearnerWords? message, CancellationToken end) =>
        Answer(message ?? new LearnerWords(opening), end);

    public async Task<Turn> Answer(LearnerWords message, CancellationToken end)
    {
        var asked = new ChatMessage("user", message.Text);
        string answer = await service.Complete([new("system", Instructions()), .. _talk, asked], end);
        var turn = Read(answer);
        _talk.Add(asked); // Not before: after a failure the learner says it again.
        _talk.Add(new ChatMessage("assistant", answer));
        _heard.Add($"LEARNER: {message.Text}");
        _heard.AddRange(turn.Lines.Select(static line => $"{line.Speaker}: {line.Text}"));
        return turn;
    }

    public async Task<Tip[]> Help(JsonObject? meta, CancellationToken end) =>
        Tip.Read(await tips.Send(service, new JsonObject { ["who"] = Describe(), ["talk"] = DescribeTalk() }, language, end));

    public async Task<TalkFeedback?> TellHowItWent(CancellationToken end)
    {
        string answer = await service.Complete(
            [
                new("system", $"""
                    You coach people who practise difficult talks. You read what a learner and their partner said. Write to the learner, in {language},
                    at most 90 words in plain text: how it ended; the sentence of theirs that helped most, quoted, and why; the one that cost most, and what
                    to say in its place; one thing to try next time. Be warm and exact. Before all that, write one line with nothing but a number from 0 to
                    10: how far the two have come.
                    """),
                new("user", $"{Describe()}\n\n{DescribeTalk()}"),
            ],
            end);
        if (answer.Contains('{') || answer.Contains("[\""))
            return null; // Nobody wants to read JSON.
        var mark = Mark().Match(answer);
        float score = mark.Success ? Math.Min(1, float.Parse(mark.Groups[1].Value, CultureInfo.InvariantCulture) / 10) : UsualScore;
        return new TalkFeedback(answer[mark.Length..].Trim(), score);
    }

    [GeneratedRegex(@"^\W*(\d+(?:\.\d+)?)[^\n]*\n")]
    private static partial Regex Mark();

    private string Instructions() => $$"""
        {{string.Join('\n', persona)}}

        {{Describe()}}

        You play {{string.Join(" and ", cast)}}. Speak {{language}}.
        Answer with JSON and nothing else: {"lines": [{"speaker": "{{cast[0]}}", "tone": "{{UsualTone}}", "text": "..."}], "isOver": false}
        A speaker is one of: {{string.Join(", ", cast)}}. A tone is one of: {{string.Join(", ", tones)}}.
        Set isOver to true with your last words, when all is settled or you leave.
        """;

    private string DescribeTalk() => string.Join('\n', _heard);

    private string Describe() => customisation.ToJsonString(Readable);

    /// <summary>Whatever it is, it becomes something that somebody of the cast can say.</summary>
    private Turn Read(string answer)
    {
        if (FindObject(answer) is not { } reply)
        {
            if (answer.Contains('{') && answer.Contains("\"text\""))
                throw new JsonException("The language model has answered with broken JSON.");
            return new Turn([.. ToLines(answer, null, null)], IsLast: false);
        }
        var lines = reply["lines"] is JsonArray several ? several.OfType<JsonObject>() : [reply];
        var turn = new Turn([.. lines.SelectMany(line => ToLines(Text(line["text"]), Text(line["speaker"]), Text(line["tone"])))], Text(reply["isOver"]) == "true");
        return turn.Lines.Count > 0 || turn.IsLast ? turn : throw new JsonException("Nobody says anything in the language model's answer.");
    }

    /// <summary>Models like to write something around it, with braces or without.</summary>
    internal static JsonObject? FindObject(string answer)
    {
        int last = answer.LastIndexOf('}');
        for (int start = answer.IndexOf('{'); start >= 0 && start < last; start = answer.IndexOf('{', start + 1))
        {
            if (Parse(answer[start..(last + 1)]) is { } found)
                return found;
        }
        return null;
    }

    private static JsonObject? Parse(string text)
    {
        try
        {
            return JsonNode.Parse(text, documentOptions: new() { AllowTrailingCommas = true, AllowDuplicateProperties = false }) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static string Text(JsonNode? value) => value is JsonValue ? value.ToString() : "";

    private IEnumerable<Spoken> ToLines(string text, string? speaker, string? tone)
    {
        text = text.Replace("*", "").Trim(); // Models like to stress words; nobody says the stars.
        if (text.Length == 0)
            return [];
        _speaker = cast.FirstOrDefault(person => person.Equals(speaker, StringComparison.OrdinalIgnoreCase)) ?? _speaker;
        return [new Spoken(_speaker, text, tones.FirstOrDefault(known => known.Equals(tone, StringComparison.OrdinalIgnoreCase)) ?? UsualTone)];
    }
}
