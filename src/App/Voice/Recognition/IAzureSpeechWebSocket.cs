namespace Mirevo.Voice.Recognition;

/// <summary>A connection to the speech service. It carries messages and knows nothing of what they mean.</summary>
public interface IAzureSpeechWebSocket : IDisposable
{
    /// <summary>With the path of the message and its body.</summary>
    event Action<string, string>? OnTextMessage;

    event Action<string, byte[]>? OnBinaryMessage;

    event Action? OnConnected;

    /// <summary>The service ended the connection; with its status, 0 if it gave none, and the reason.</summary>
    event Action<int, string>? OnDisconnected;

    event Action<string>? OnError;

    bool IsConnected { get; }

    /// <param name="language">Such as "en-US".</param>
    /// <param name="format">How much results tell: "simple".</param>
    Task ConnectAsync(string region, string accessToken, string language, string format);

    Task SendTextMessageAsync(string path, string requestId, string contentType, string body);

    /// <summary>Messages go out in the order of the calls, whether or not anybody awaits them.</summary>
    Task SendBinaryMessageAsync(string path, string requestId, string contentType, byte[] data);

    Task CloseAsync();
}
