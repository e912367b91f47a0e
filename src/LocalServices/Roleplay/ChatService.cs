using System.Net.Http.Headers;
using System.Net.Http.Json;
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

    /// <summary>The service is to blame, or the way to it.</summary>
    public static bool IsFailure(Exception error) =>
        error is HttpRequestException or JsonException or TaskCanceledException { InnerException: TimeoutException };

    public static bool IsIn(SpeechSettings settings) => settings.ChatEndpoint.Length > 0;

    /// <returns>What the model says next, without its thoughts, and without emoji: nobody says those.</returns>
    /// <exception cref="HttpRequestException">The service cannot be reached, or refuses.</exception>
    /// <exception cref="JsonException">Its answer cannot be understood.</exception>
    public async Task<string> Complete(IEnumerable<ChatMessage> messages, CancellationToken end)
    {
        string address = settings.ChatEndpoint.TrimEnd('/');
        using var request = new HttpRequestMessage(HttpMethod.Post, address.EndsWith(Path, StringComparison.Ordinal) ? address : address + Path)
        {
            Content = JsonContent.Create(new { model = settings.ChatModel, messages }),
        };
        await request.Content.LoadIntoBufferAsync(end); // So that its length is sent: small services want it.
        if (settings.ChatKey.Length > 0)
            request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", settings.ChatKey);
        using var response = await web.SendAsync(request, end);
        if (!response.IsSuccessStatusCode)
            throw new HttpRequestException($"{(int)response.StatusCode} {response.ReasonPhrase}{Explain(await response.Content.ReadAsStringAsync(end))}");
        string answer = Read(await response.Content.ReadFromJsonAsync<JsonNode>(end));
        string spoken = Emoji().Replace(EndOfThought().Replace(Thought().Replace(answer, ""), ""), "").Trim();
        return spoken.Length > 0 ? spoken : throw new JsonException("The language model has said nothing.");
    }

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

    private static string Read(JsonNode? answer)
    {
        try
        {
            return (string?)answer?["choices"]?[0]?["message"]?["content"] ?? throw new JsonException("The language model has said nothing.");
        }
        catch (Exception error) when (error is ArgumentException or InvalidOperationException)
        {
            throw new JsonException("The language model answers in another form.", error);
        }
    }
}

/// <param name="Role">"system", "assistant" or "user".</param>
internal sealed record ChatMessage(string Role, string Content);
