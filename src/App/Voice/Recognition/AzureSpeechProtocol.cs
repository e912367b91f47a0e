using System.Buffers.Binary;
using System.Text;
using System.Text.RegularExpressions;
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Voice.Recognition;

/// <summary>The messages of the speech service: a header block, an empty line, and a body.</summary>
public static partial class AzureSpeechProtocol
{
    public const string Config = "speech.config";
    public const string Context = "speech.context";
    public const string Audio = "audio";
    public const string Hypothesis = "speech.hypothesis";
    public const string Phrase = "speech.phrase";
    public const string TurnStart = "turn.start";
    public const string TurnEnd = "turn.end";
    public const string Json = "application/json";
    public const string Wave = "audio/x-wav";

    /// <summary>How much the service tells with its results: the text, its words and their times.</summary>
    public const string SimpleFormat = "simple";

    private const string Area = "AzureSpeechProtocol";
    private const string Unknown = "unknown";
    private const string NewLine = "\r\n";

    /// <summary>Every message of a turn carries the same one.</summary>
    public static string NewRequestId() => Guid.NewGuid().ToString("N");

    /// <summary>Says who speaks to the service.</summary>
    public static string BuildConfigMessage() => JsonConvert.SerializeObject(new
    {
        context = new
        {
            system = new { name = "SpeechSDK", version = "1.0.0", build = "Engine", lang = "Native" },
            audio = new { source = new { type = "Microphones", id = "engine-microphone" } },
        },
    });

    /// <summary>Tells the service what may be said. Alternatives within an entry are parted by "|".</summary>
    public static string BuildContextMessage(IReadOnlyCollection<string>? phraseList)
    {
        if (phraseList is not { Count: > 0 })
            return "{}";
        var items = phraseList
            .SelectMany(static entry => entry.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            .Select(static hint => new { Text = hint })
            .ToArray();
        Log.Info(Area, $"speech.context built — {phraseList.Count} phrase groups expanded to {items.Length} DGI hints");
        return JsonConvert.SerializeObject(new { dgi = new { Groups = new[] { new { Type = "Generic", Items = items } } } });
    }

    /// <summary>The record in the body of a message; null, after an entry in the log, if it cannot be read.</summary>
    public static T? ReadBody<T>(string body) where T : class
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(body);
        }
        catch (JsonException error)
        {
            Log.Error(Area, $"Failed to parse response: {error.Message}");
            return null;
        }
    }

    internal static byte[] FrameText(string path, string requestId, string contentType, string body) =>
        Encoding.UTF8.GetBytes(HeaderBlock(path, requestId, contentType) + body);

    /// <summary>The length of the header block comes first, its high byte in front.</summary>
    internal static byte[] FrameBinary(string path, string requestId, string contentType, ReadOnlySpan<byte> data)
    {
        byte[] header = Encoding.UTF8.GetBytes(HeaderBlock(path, requestId, contentType));
        byte[] frame = new byte[2 + header.Length + data.Length];
        BinaryPrimitives.WriteUInt16BigEndian(frame, (ushort)header.Length);
        header.CopyTo(frame, 2);
        data.CopyTo(frame.AsSpan(2 + header.Length));
        return frame;
    }

    internal static (string Path, string Body) ParseTextMessage(string message)
    {
        int end = message.IndexOf(NewLine + NewLine, StringComparison.Ordinal);
        return end < 0 ? (Unknown, message) : (FindPath(message[..end]), message[(end + 4)..]);
    }

    /// <returns>Null if the message names none.</returns>
    internal static string? FindRequestId(string message) =>
        RequestHeader().Match(message) is { Success: true } match ? match.Groups[1].Value : null;

    internal static (string Path, byte[] Payload) ParseBinaryMessage(ReadOnlySpan<byte> message)
    {
        int length = message.Length < 2 ? 0 : BinaryPrimitives.ReadUInt16BigEndian(message);
        return length == 0 || message.Length < length + 2
            ? (Unknown, [])
            : (FindPath(Encoding.UTF8.GetString(message.Slice(2, length))), message[(length + 2)..].ToArray());
    }

    private static string HeaderBlock(string path, string requestId, string contentType) =>
        $"Path: {path}{NewLine}X-RequestId: {requestId}{NewLine}Content-Type: {contentType}{NewLine}{NewLine}";

    private static string FindPath(string headers) =>
        PathHeader().Match(headers) is { Success: true } match ? match.Groups[1].Value.Trim() : Unknown;

    [GeneratedRegex(@"Path:\s*(.+?)(\r\n|$)", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex PathHeader();

    /// <summary>Within the header block, which ends with an empty line.</summary>
    [GeneratedRegex(@"\A(?:[^\r\n]+\r\n)*?X-RequestId:[ \t]*(\w+)", RegexOptions.IgnoreCase, matchTimeoutMilliseconds: 1000)]
    private static partial Regex RequestHeader();
}
