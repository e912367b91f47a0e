/*
 * Plays a speech service over a real WebSocket on the local machine, one that holds back its final
 * answers. The constructor starts the server and points the app's host setting at it. Listen then
 * reads what the app sends: a configuration message begins a request, and the first message after
 * it gets a provisional text. Final text comes when the next request begins or when a test calls
 * TellRest.
 */
using System.Net.WebSockets;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.Logging;

namespace Mirevo.App.Tests.Voice.Recognition;

/// <summary>A speech service that has finished no phrase before the learner begins with the next answer.</summary>
internal sealed class SlowSpeech : IDisposable
{
    private readonly TestApp _app;
    private readonly WebApplication _server;
    private Func<string, string, Task>? _send;

    /// <param name="endsAfterFirst">It is gone as soon as the learner begins with the second answer.</param>
    public SlowSpeech(TestApp app, bool endsAfterFirst = false)
    {
        _app = app;
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        _server = builder.Build();
        _server.UseWebSockets();
        _server.Run(async context => await Listen(await context.WebSockets.AcceptWebSocketAsync(), endsAfterFirst));
        Finish(_server.StartAsync());
        // Port 0 lets the system pick a free one, so the address is known after the start and no
        // earlier.
        Keys.SpeechToTextHost.Set(_server.Urls.First().Replace("http:", "ws:"));
    }

    public void Dispose() => Finish(_server.DisposeAsync().AsTask());

    /// <summary>What it has understood in the end.</summary>
    public void TellRest(string text)
    {
        Finish(_send!("speech.phrase", $$"""{"RecognitionStatus":"Success","DisplayText":"{{text}}"}"""));
        Finish(_send("turn.end", "{}"));
    }

    private async Task Listen(WebSocket socket, bool endsAfterFirst)
    {
        byte[] buffer = new byte[100_000];
        string? request = null;
        int answers = 0;
        _send = Send;
        bool hasHeard = false;
        while (await socket.ReceiveAsync(buffer, CancellationToken.None) is { MessageType: not WebSocketMessageType.Close } message)
        {
            // Latin-1 turns each byte into one character, so messages with binary sound can be
            // searched too.
            string text = Encoding.Latin1.GetString(buffer, 0, message.Count);
            if (text.Contains("speech.config"))
            {
                // Sent before the new id replaces the old one, so it goes out as a late answer to
                // the earlier request.
                if (request is not null)
                    await Send("speech.phrase", """{"RecognitionStatus":"Success","DisplayText":"Too late."}""");
                request = text.Split("X-RequestId: ")[1].Split('\r')[0];
                hasHeard = false;
            }
            else if (!hasHeard)
            {
                hasHeard = true;
                if (++answers > 1 && endsAfterFirst)
                    return;
                await Send("speech.hypothesis", """{"Text":"my last words"}""");
            }
        }

        // Reads the id when called, so TellRest answers the latest request.
        Task Send(string path, string body) => socket.SendAsync(
            Encoding.UTF8.GetBytes($"Path: {path}\r\nX-RequestId: {request}\r\n\r\n{body}"), WebSocketMessageType.Text, true, CancellationToken.None);
    }

    /// <summary>
    /// Runs frames instead of blocking, since the app may have to go on for the task to end.
    /// </summary>
    private void Finish(Task task) => _app.RunUntil(() => task.IsCompleted);
}
