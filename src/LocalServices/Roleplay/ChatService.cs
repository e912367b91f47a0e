using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Mirevo.LocalServices.Speech;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>The language model that the learner has: any service in the style of OpenAI's chats, far away or on this computer.</summary>
internal sealed partial class ChatService(SpeechSettings settings, HttpClient web)
{
    private const string Path = "/chat/completions";

    /// <summary>Of what a service says about a failure.</summary>
    private const int MostLetters = 200;

    /// <summary>Of an answer: five minutes of talking. Some models never stop, and each later answer would have to read all of it.</summary>
    private const int LongestAnswer = 4000;

    /// <summary>Of a thought that has not told its beginning: until it ends, nobody can tell it from an answer.</summary>
    private const int LongestThought = 20000;

    /// <summary>The service is to blame, or the way to it.</summary>
    public static bool IsFailure(Exception error) => error is HttpRequestException or JsonException;

    public static bool IsIn(SpeechSettings settings) => settings.ChatEndpoint.Length > 0;

    /// <returns>What the model says next, without its thoughts, and without emoji: nobody says those.</returns>
    /// <exception cref="HttpRequestException">The service cannot be reached, refuses, or takes too long.</exception>
    /// <exception cref="JsonException">Its answer cannot be understood, or does not end.</exception>
    public async Task<string> Complete(IEnumerable<ChatMessage> messages, CancellationToken end)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(end);
        patience.CancelAfter(web.Timeout);
        try
        {
            return await Ask(messages, patience.Token);
        }
        catch (IOException error)
        {
            throw new HttpRequestException(error.Message, error);
        }
        catch (OperationCanceledException error) when (!end.IsCancellationRequested)
        {
            throw new HttpRequestException($"There was no answer within {web.Timeout.TotalSeconds:0} s.", error);
        }
    }

    private async Task<string> Ask(IEnumerable<ChatMessage> messages, CancellationToken end)
    {
        string address = settings.ChatEndpoint.TrimEnd('/');
        using var request = new HttpRequestMessage(HttpMethod.Post, address.EndsWith(Path, StringComparison.Ordinal) ? address : address + Path)
        {
            Content = JsonContent.Create(new { model = settings.ChatModel, messages, stream = true }),
        };
        await request.Content.LoadIntoBufferAsync(end); // So that its length is sent: small services want it.
        if (settings.ChatKey.Length > 0)
            request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", settings.ChatKey);
        using var response = await web.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, end);
        if (!response.IsSuccessStatusCode)
            throw new HttpRequestException($"{(int)response.StatusCode} {response.ReasonPhrase}{Explain(await response.Content.ReadAsStringAsync(end))}");
        string spoken = response.Content.Headers.ContentType?.MediaType == "text/event-stream"
            ? await Follow(await response.Content.ReadAsStreamAsync(end), end)
            : LeaveOutUnsaid(Read(await response.Content.ReadFromJsonAsync<JsonNode>(end), "message"));
        return spoken.Length switch
        {
            0 => throw new JsonException("The language model has said nothing."),
            > LongestAnswer => throw new JsonException("The language model does not stop talking."),
            _ => spoken,
        };
    }

    /// <summary>Reads an answer while it is written, but no further than anybody would listen.</summary>
    private static async Task<string> Follow(Stream events, CancellationToken end)
    {
        const string Data = "data:";
        var answer = new StringBuilder();
        string spoken = "";
        bool hasThought = false;
        using var lines = new StreamReader(events);
        while (spoken.Length <= (hasThought ? LongestAnswer : LongestThought)
            && await lines.ReadLineAsync(end) is { } line && line is not ($"{Data} [DONE]" or $"{Data}[DONE]"))
        {
            if (!line.StartsWith(Data, StringComparison.Ordinal))
                continue;
            answer.Append(Read(JsonNode.Parse(line[Data.Length..]), "delta"));
            string all = answer.ToString();
            (spoken, hasThought) = (LeaveOutUnsaid(all), EndOfThought().IsMatch(all));
        }
        return spoken;
    }

    private static string LeaveOutUnsaid(string answer) =>
        Emoji().Replace(EndOfThought().Replace(Thought().Replace(answer, ""), ""), "").Trim();

    /// <summary>Up to its end, which a model that thinks for too long never reaches.</summary>
    [GeneratedRegex(@"<(think|thinking|thought|reasoning)>.*?(</\1>|\z)", RegexOptions.Singleline | RegexOptions.IgnoreCase)]
    private static partial Regex Thought();

    /// <summary>Some services leave out the beginning.</summary>
    [GeneratedRegex(@"\A.*</(think|thinking|thought|reasoning)>", RegexOptions.Singleline | RegexOptions.IgnoreCase)]
    private static partial Regex EndOfThought();

    [GeneratedRegex(@" *([\u2300-\u23FF\u2600-\u27BF\u2B00-\u2BFF]|[\uD83C-\uD83E][\uDC00-\uDFFF])[\uFE0F\u200D]*")]
    private static partial Regex Emoji();

    /// <summary>The reason that stands in the reply, if there is one. Some services quote the key.</summary>
    private string Explain(string reply)
    {
        try
        {
            var error = (JsonNode.Parse(reply) as JsonObject)?["error"];
            string reason = $"{(error is JsonObject details ? details["message"] : error)}";
            if (settings.ChatKey.Length > 0)
                reason = reason.Replace(settings.ChatKey, "…");
            return reason.Length == 0 ? "" : $": {reason[..Math.Min(reason.Length, MostLetters)]}";
        }
        catch (JsonException)
        {
            return "";
        }
    }

    /// <param name="part">"message" is all of an answer, and "delta" the next piece.</param>
    private static string Read(JsonNode? answer, string part)
    {
        try
        {
            return (string?)(answer?["choices"] as JsonArray)?.FirstOrDefault()?[part]?["content"] ?? "";
        }
        catch (InvalidOperationException error)
        {
            throw new JsonException("The language model answers in another form.", error);
        }
    }
}

/// <param name="Role">"system", "assistant" or "user".</param>
internal sealed record ChatMessage(string Role, string Content);
