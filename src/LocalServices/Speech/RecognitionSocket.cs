/*
 * Turns the messages of a client into calls of a PhraseListener, and what that hears into messages
 * back. Run receives one message at a time and handles it before it takes the next, until the
 * client leaves. A "speech.config" message begins a turn and sets the request ID that later
 * answers carry, "speech.context" brings hints, and "audio" brings sound or, when empty, ends the
 * turn. Hypotheses and phrases are sent from the listener's events, with times in ticks.
 */
using System.Net.WebSockets;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;

namespace Mirevo.LocalServices.Speech;

/// <summary>
/// Hears somebody over a web socket. Messages have header lines, an empty line and a body; those with sound begin with the
/// length of their headers.
/// </summary>
internal sealed class RecognitionSocket
{
    private const string PathHeader = "Path:";
    private const string RequestHeader = "X-RequestId:";
    private const string EndOfHeaders = "\r\n\r\n";
    private const int LengthOfWavHeader = 44;

    /// <summary>Ten minutes of sound.</summary>
    private const int LongestMessage = 10 * 60 * 2 * PhraseListener.Rate;

    /// <summary>Some clients send a recording and nothing after it.</summary>
    private static readonly TimeSpan _longestWait = TimeSpan.FromSeconds(2);

    private readonly WebSocket _socket;
    private readonly PhraseListener _listener;
    private readonly CancellationToken _end;
    /// <summary>
    /// Comes from the latest "speech.config" and goes into the headers of what is sent; empty until
    /// then.
    /// </summary>
    private string _requestID = "";

    /// <param name="listener">Stays the caller's.</param>
    public RecognitionSocket(WebSocket socket, PhraseListener listener, CancellationToken end)
    {
        _socket = socket;
        _end = end;
        _listener = listener;
        _listener.Understood += (start, text) => Send("speech.hypothesis", new { Text = text, Offset = Ticks(start), Duration = 0 });
        _listener.Ended += SendPhrase;
    }

    public async Task Run()
    {
        while (true)
        {
            // The same task is awaited again below, so a pause ends the phrase but loses no
            // message. Outside a phrase the wait has no limit.
            var message = Receive();
            if (_listener.IsInPhrase && await Task.WhenAny(message, Task.Delay(_longestWait, _end)) != message)
                await _listener.End();
            if (await message is not { } received)
                return;
            await Handle(received);
        }
    }

    /// <summary>
    /// A tick is 100 nanoseconds, so 1.5 seconds become 15,000,000.
    /// </summary>
    private static long Ticks(double seconds) => (long)Math.Round(seconds * TimeSpan.TicksPerSecond);

    private async Task Handle(Message message)
    {
        // Other paths are ignored, among them the empty one that Message.Read gives to a malformed
        // message.
        switch (message.Path)
        {
            case "speech.config":
                // Comes before the new ID is set, so that what is sent while the old phrase ends
                // still carries the old one.
                await _listener.End();
                _requestID = message.RequestID;
                _listener.Hints = [];
                _listener.Restart();
                await Send("turn.start", new { context = new { serviceTag = _requestID } });
                break;
            case "speech.context":
                _listener.Hints = ReadHints(message.Body);
                break;
            // An empty body marks the end of the sound. The phrase is ended first, so that its
            // result goes out before "turn.end".
            case "audio" when message.Body.Length == 0:
                await _listener.End();
                await Send("turn.end", new { });
                break;
            case "audio":
                // Only a message that begins with "RIFF" has a header to skip; later pieces of the
                // same recording are sound from their first byte.
                var sound = message.Body.AsSpan().StartsWith("RIFF"u8) ? message.Body.AsSpan(LengthOfWavHeader) : message.Body;
                // Two bytes make one sample, so 3200 bytes are 1600 samples.
                await _listener.Hear(MemoryMarshal.Cast<byte, short>(sound));
                break;
        }
    }

    private static string[] ReadHints(byte[] context)
    {
        using var document = JsonDocument.Parse(context);
        // Flattens the groups: two groups with the texts "a", "b" and "c" give one list of three.
        // Without "dgi" there are no hints.
        return document.RootElement.TryGetProperty("dgi", out var hints)
            ? [.. hints.GetProperty("Groups").EnumerateArray()
                .SelectMany(static group => group.GetProperty("Items").EnumerateArray())
                .Select(static item => item.GetProperty("Text").GetString()!)]
            : [];
    }

    private Task SendPhrase(double start, double end, HeardPhrase phrase)
    {
        // A phrase without words is still reported, as "NoMatch" with its times but no text.
        bool isText = phrase.Words.Count > 0;
        return Send("speech.phrase", new
        {
            RecognitionStatus = isText ? "Success" : "NoMatch",
            DisplayText = isText ? phrase.Text : null,
            Offset = Ticks(start),
            Duration = Ticks(end - start),
            NBest = isText ? new[] { Describe(start, phrase) } : null,
        });
    }

    /// <summary>
    /// Times of words count from the start of the phrase, while the client gets them from the start
    /// of the sound: a word from 0.5 to 0.8 in a phrase that starts at 3 has offset 35,000,000 and
    /// duration 3,000,000.
    /// </summary>
    private static object Describe(double start, HeardPhrase phrase)
    {
        string lexical = string.Join(' ', phrase.Words.Select(static word => word.Text));
        return new
        {
            phrase.Confidence,
            Lexical = lexical,
            ITN = lexical,
            MaskedITN = lexical,
            Display = phrase.Text,
            Words = phrase.Words.Select(word => new
            {
                Word = word.Text,
                Offset = Ticks(start + word.Start),
                Duration = Ticks(word.End - word.Start),
            }),
        };
    }

    private async Task Send(string path, object body)
    {
        string headers = $"{PathHeader} {path}\r\n{RequestHeader} {_requestID}\r\nContent-Type: application/json; charset=utf-8{EndOfHeaders}";
        byte[] message = [.. Encoding.UTF8.GetBytes(headers), .. JsonSerializer.SerializeToUtf8Bytes(body)];
        await _socket.SendAsync(message, WebSocketMessageType.Text, endOfMessage: true, _end);
    }

    /// <returns>Null when the client has left.</returns>
    private async Task<Message?> Receive()
    {
        byte[] buffer = new byte[8192];
        using var message = new MemoryStream();
        ValueWebSocketReceiveResult piece;
        do
        {
            piece = await _socket.ReceiveAsync(buffer.AsMemory(), _end);
            // The size is checked before a piece is added, so a message can outgrow the limit by
            // no more than one buffer. Too long a message ends the conversation just as a closing
            // client does.
            if (piece.MessageType == WebSocketMessageType.Close || message.Length > LongestMessage)
            {
                await _socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "", _end);
                return null;
            }
            message.Write(buffer, 0, piece.Count);
        }
        while (!piece.EndOfMessage);
        return Message.Read(message.ToArray(), piece.MessageType == WebSocketMessageType.Text);
    }

    private sealed record Message(string Path, string RequestID, byte[] Body)
    {
        public static Message Read(byte[] bytes, bool isText)
        {
            // Text begins with its headers and ends them with an empty line. Binary messages begin
            // with two bytes for the length of the headers, the higher first: 1 and 44 mean 300.
            int start = isText ? 0 : 2;
            int length = isText
                ? bytes.AsSpan().IndexOf(Encoding.ASCII.GetBytes(EndOfHeaders)) + EndOfHeaders.Length
                : bytes is [var high, var low, ..] ? high * 256 + low : 0;
            // Text without an empty line arrives here with -1 + 4 = 3, and a binary message of
            // fewer than two bytes with 0, so both are refused, as is a length beyond the end of
            // the message.
            if (length < EndOfHeaders.Length || bytes.Length < start + length)
                return new Message("", "", []);
            string[] headers = Encoding.UTF8.GetString(bytes, start, length).Split("\r\n");
            return new Message(Find(headers, PathHeader), Find(headers, RequestHeader), bytes[(start + length)..]);
        }

        private static string Find(string[] headers, string name) =>
            headers.FirstOrDefault(header => header.StartsWith(name, StringComparison.Ordinal))?[name.Length..].Trim() ?? "";
    }
}
