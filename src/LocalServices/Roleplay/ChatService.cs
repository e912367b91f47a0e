using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text.Json;
using System.Text.Json.Nodes;
using Mirevo.LocalServices.Speech;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>The language model that the learner has: any service in the style of OpenAI's chats, far away or on this computer.</summary>
internal sealed class ChatService(SpeechSettings settings, HttpClient web)
{
    private const string Path = "/chat/completions";

    /// <summary>The service is to blame, or the way to it.</summary>
    public static bool IsFailure(Exception error) =>
        error is HttpRequestException or JsonException or TaskCanceledException { InnerException: TimeoutException };

    public static bool IsIn(SpeechSettings settings) => settings.ChatEndpoint.Length > 0;

    /// <returns>What the model says next.</returns>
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
        response.EnsureSuccessStatusCode();
        return Read(await response.Content.ReadFromJsonAsync<JsonNode>(end));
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
