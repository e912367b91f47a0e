/*
 * Opens an authorized web socket to the speech service, sends framed text and binary messages over
 * it and raises events for what comes back. ConnectAsync must succeed before anything is sent; it
 * starts ReceiveAll, which runs unawaited beside the sends, joins pieces into whole messages and
 * hands them to Dispatch. Both send methods go through Send, which queues each frame behind the
 * one before by way of _lastSend. One token source, made anew by each connect, ends connecting,
 * sending and receiving when Dispose cancels it.
 */
using System.Buffers;
using System.Net;
using System.Net.WebSockets;
using System.Text;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Access;

namespace Mirevo.Voice.Recognition;

/// <summary>The connection over a web socket. Used from the main thread, it raises all its events there.</summary>
public sealed class AzureSpeechWebSocketNative : IAzureSpeechWebSocket
{
    private const int BufferLength = 8192;

    private ClientWebSocket? _webSocket;
    private CancellationTokenSource? _end;
    /// <summary>
    /// The tail of the send queue: it completes when the newest frame has gone out or failed, and
    /// starts completed so that the first send waits for nothing.
    /// </summary>
    private Task _lastSend = Task.CompletedTask;
    /// <summary>
    /// Set by each text message and compared by Dispatch, ignoring case: after a send with "B2", a
    /// text answer for "b2" is passed on and one for "a1" is dropped.
    /// </summary>
    private string _lastRequest = "";
    private bool _isDisposed;

    public event Action<string, string>? OnTextMessage;

    public event Action<string, byte[]>? OnBinaryMessage;

    public event Action? OnConnected;

    public event Action<int, string>? OnDisconnected;

    public event Action<string>? OnError;

    public bool IsConnected => _webSocket is { State: WebSocketState.Open };

    public async Task ConnectAsync(string region, string accessToken, string language, string format)
    {
        ObjectDisposedException.ThrowIf(_isDisposed, this);
        try
        {
            var address = SpeechHosts.ToText(region, language, format);
            _webSocket?.Dispose();
            _end?.Dispose();
            _end = new CancellationTokenSource();
            _webSocket = new ClientWebSocket();
            // Without this HttpStatusCode stays 0 after a refused handshake, and the catch below
            // could not tell a bad request from other failures.
            _webSocket.Options.CollectHttpResponseDetails = true;
            _webSocket.Options.SetRequestHeader("Authorization", $"Bearer {accessToken}");
            using var way = new HttpMessageInvoker(WebAccess.MakeHandler());
            await _webSocket.ConnectAsync(address, way, _end.Token);
            // Not awaited, since it runs as long as the connection does.
            ReceiveAll(_webSocket, _end.Token).Forget("Receiving from the speech service");
            OnConnected?.Invoke();
        }
        catch (Exception error)
        {
            // A failure is both raised and thrown. The NotSupportedException matters to
            // SpeechRecognitionManager, which stops its own retries when it sees that type.
            OnError?.Invoke($"Connection failed: {error.Message}");
            if (_webSocket?.HttpStatusCode == HttpStatusCode.BadRequest)
                throw new NotSupportedException($"The speech service does not understand \"{language}\".", error);
            throw;
        }
    }

    public Task SendTextMessageAsync(string path, string requestId, string contentType, string body)
    {
        _lastRequest = requestId;
        return Send("text", WebSocketMessageType.Text, () => AzureSpeechProtocol.FrameText(path, requestId, contentType, body));
    }

    public Task SendBinaryMessageAsync(string path, string requestId, string contentType, byte[] data) =>
        Send("binary", WebSocketMessageType.Binary, () => AzureSpeechProtocol.FrameBinary(path, requestId, contentType, data));

    public async Task CloseAsync()
    {
        if (_webSocket is not { State: WebSocketState.Open } socket)
            return;
        try
        {
            // Sends the close frame without waiting for the service's answer, so the caller can
            // dispose of the socket right afterwards.
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "Closing", CancellationToken.None);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            Log.Warning("Voice", $"Error closing WebSocket: {error.Message}");
        }
    }

    public void Dispose()
    {
        if (_isDisposed)
            return;
        // Set before the cancelling, so that ReceiveAll takes the exception that follows for an
        // intended end and raises no OnError.
        _isDisposed = true;
        _end?.Cancel();
        _webSocket?.Dispose();
        _end?.Dispose();
    }

    private async Task Send(string kind, WebSocketMessageType type, Func<byte[]> makeFrame)
    {
        if (!IsConnected)
            throw new InvalidOperationException("WebSocket is not connected");
        try
        {
            // The frame is built before anything is awaited, and _lastSend is replaced in the same
            // step, so a second call made meanwhile queues behind this one.
            await (_lastSend = SendAfter(_lastSend, type, makeFrame()));
        }
        catch (Exception error)
        {
            OnError?.Invoke($"Send {kind} message failed: {error.Message}");
            throw;
        }
    }

    /// <summary>A web socket takes one message at a time. Away from the main thread they need not wait for frames.</summary>
    private async Task SendAfter(Task earlier, WebSocketMessageType type, byte[] frame)
    {
        // A failed earlier send only ends the wait here; its own caller gets the exception, and
        // this frame is still tried.
        await earlier.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        await _webSocket!.SendAsync(frame, type, endOfMessage: true, _end!.Token).ConfigureAwait(false);
    }

    private async Task ReceiveAll(ClientWebSocket socket, CancellationToken end)
    {
        byte[] buffer = new byte[BufferLength];
        var message = new ArrayBufferWriter<byte>();
        try
        {
            while (socket.State == WebSocketState.Open && !end.IsCancellationRequested)
            {
                var piece = await socket.ReceiveAsync(buffer.AsMemory(), end);
                if (piece.MessageType == WebSocketMessageType.Close)
                {
                    // The status is 0 if the service closed without giving one.
                    OnDisconnected?.Invoke((int)(socket.CloseStatus ?? 0), socket.CloseStatusDescription ?? "");
                    return;
                }
                // A message may be longer than the buffer: 20000 bytes take at least three reads,
                // such as 8192, 8192 and 3616, and are dispatched only after the last.
                message.Write(buffer.AsSpan(0, piece.Count));
                if (!piece.EndOfMessage)
                    continue;
                Dispatch(message.WrittenSpan, piece.MessageType == WebSocketMessageType.Text);
                message.ResetWrittenCount();
            }
        }
        catch (Exception) when (end.IsCancellationRequested || _isDisposed)
        {
            // Whoever disposed of it knows.
        }
        catch (Exception error)
        {
            OnError?.Invoke($"Receive error: {error.Message}");
        }
    }

    /// <summary>
    /// Exceptions end here, also those thrown by subscribers to the message events, so the receive
    /// loop goes on with the next message. Only text is checked against the last request; text
    /// without a request id passes.
    /// </summary>
    private void Dispatch(ReadOnlySpan<byte> message, bool isText)
    {
        try
        {
            if (isText)
            {
                string text = Encoding.UTF8.GetString(message);
                var (path, body) = AzureSpeechProtocol.ParseTextMessage(text);
                // Answers that come too late belong to a request that nobody waits for any longer.
                if (AzureSpeechProtocol.FindRequestId(text) is not { } request || request.Equals(_lastRequest, StringComparison.OrdinalIgnoreCase))
                    OnTextMessage?.Invoke(path, body);
            }
            else
            {
                var (path, payload) = AzureSpeechProtocol.ParseBinaryMessage(message);
                OnBinaryMessage?.Invoke(path, payload);
            }
        }
        catch (Exception error)
        {
            OnError?.Invoke($"Message parse error: {error.Message}");
        }
    }
}
