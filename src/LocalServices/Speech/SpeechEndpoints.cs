/*
 * Maps the web routes for speech: one issues access, two speak and one listens over a web socket.
 * Both speaking routes end in a SpeechOrder for the voices of SpeechServices, one from markup and
 * one from an InstructedSpeech, unless a voice endpoint is set, which then gets the latter
 * unchanged. Listening joins a voice detector, a PhraseListener and a RecognitionSocket for as
 * long as the client stays. Expected failures are logged or answered with a status code.
 */
using System.ComponentModel;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Net.WebSockets;
using System.Xml;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Mirevo.LocalServices.Speech;

/// <summary>Speaks and listens, to those who have got access.</summary>
internal static class SpeechEndpoints
{
    public static void MapSpeech(this IEndpointRouteBuilder routes, SpeechServices speech)
    {
        routes.MapGet("/voice/session_token", async (CancellationToken end) =>
        {
            try
            {
                return Results.Ok(new { data = await speech.Access.Issue(end) });
            }
            catch (HttpRequestException error)
            {
                // The cloud service failed, not this one, hence 502 rather than 500.
                speech.Log($"The cloud service gives no access to speech: {error.Message}");
                return Results.StatusCode(StatusCodes.Status502BadGateway);
            }
        });

        routes.MapPost("/cognitiveservices/v1", (HttpRequest request, CancellationToken end) => Speak(speech, request, end));

        // Only this route uses the learner's endpoint; markup is always spoken by the local
        // voices.
        routes.MapPost("/speech/openai", (InstructedSpeech order, CancellationToken end) => speech.Settings.VoiceEndpoint.Length > 0
            ? PassOn(speech, order, end)
            : Speak(speech, order.ToOrder(), end));

        routes.Map("/speech/recognition/conversation/cognitiveservices/v1", async (HttpContext context, string language) =>
        {
            // Refused before the socket is accepted, because no status code can be sent
            // afterwards.
            if (!context.WebSockets.IsWebSocketRequest || !speech.Recognisers.Know(language))
            {
                context.Response.StatusCode = StatusCodes.Status400BadRequest;
                return;
            }
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            await Listen(speech, socket, language, context.RequestAborted);
        });
    }

    private static async Task<IResult> Speak(SpeechServices speech, HttpRequest request, CancellationToken end)
    {
        // Read to memory first, since the XML is then parsed synchronously, which the server by
        // default does not allow on a request body.
        using var markup = new MemoryStream();
        await request.Body.CopyToAsync(markup, end);
        // Copying leaves the position at the end, where the parser would find nothing.
        markup.Position = 0;
        try
        {
            return await Speak(speech, SpeechOrder.Read(markup), end);
        }
        catch (XmlException error)
        {
            return Results.BadRequest(error.Message);
        }
    }

    private static async Task<IResult> Speak(SpeechServices speech, SpeechOrder order, CancellationToken end)
    {
        try
        {
            // Programs.Run throws an IOException when a program fails, and starting one that is
            // missing throws a Win32Exception. Both become 501, while other exceptions pass
            // through.
            return Results.Bytes(await speech.Voices.Speak(order, end), "audio/wav");
        }
        catch (Exception error) when (error is IOException or Win32Exception)
        {
            speech.Log($"Nobody can speak: {error.Message}");
            return Results.StatusCode(StatusCodes.Status501NotImplemented);
        }
    }

    /// <summary>To the endpoint that the learner has.</summary>
    private static async Task<IResult> PassOn(SpeechServices speech, InstructedSpeech order, CancellationToken end)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, speech.Settings.VoiceEndpoint) { Content = JsonContent.Create(order) };
        request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", speech.Settings.VoiceKey);
        try
        {
            using var response = await speech.Web.SendAsync(request, end);
            // Turns a status of failure into the HttpRequestException caught below, so the client
            // sees 502 and not an error page served as sound.
            response.EnsureSuccessStatusCode();
            return Results.Bytes(await response.Content.ReadAsByteArrayAsync(end), "audio/wav");
        }
        catch (HttpRequestException error)
        {
            speech.Log($"The speech endpoint of speech.json does not speak: {error.Message}");
            return Results.StatusCode(StatusCodes.Status502BadGateway);
        }
    }

    private static async Task Listen(SpeechServices speech, WebSocket socket, string language, CancellationToken end)
    {
        speech.Recognisers.Take(language).Dispose(); // It is ready before somebody speaks.
        // Declared before the listener, which uses it and is disposed first, as disposal runs in
        // reverse order.
        using var detector = speech.MakeDetector();
        // The listener gets a way to take recognisers rather than one recogniser, so the choice is
        // made anew at each call and a better one can step in during a conversation.
        await using var listener = new PhraseListener(detector, () => speech.Recognisers.Take(language));
        try
        {
            await new RecognitionSocket(socket, listener, end).Run();
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException)
        {
            // The client has gone without a word.
        }
    }
}
