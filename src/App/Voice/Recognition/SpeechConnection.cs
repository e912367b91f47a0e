using Mirevo.Engine.Timing;
using Mirevo.Voice.Access;
using Mirevo.Voice.Recording;

namespace Mirevo.Voice.Recognition;

/// <summary>The way to the speech service in one language, and who listens there.</summary>
internal sealed class SpeechConnection : IDisposable
{
    private readonly IAzureSpeechWebSocket _webSocket;
    private readonly string _language;

    private SpeechConnection(IAzureSpeechWebSocket webSocket, string language, ISpeechToTextService service) =>
        (_webSocket, _language, Service) = (webSocket, language, service);

    public ISpeechToTextService Service { get; }

    /// <param name="host">Its routines capture the sound.</param>
    /// <param name="isQuiet">Nobody sees that it takes a while.</param>
    /// <exception cref="Exception">There is no way; the message says why.</exception>
    public static async Task<SpeechConnection> Open(
        Component host, AudioRecordingManager recorder, SpeechConfiguration configuration, SpeechRecognitionTelemetry telemetry, bool isQuiet)
    {
        if (!AppSettings.Features.Internet)
            throw new InvalidOperationException("there is no network");
        var (token, region) = await VoiceTokenManager.Instance.GetTokenAsync(VoiceTokenProvider.Azure, isQuiet);
        if (string.IsNullOrEmpty(token) || string.IsNullOrEmpty(region))
            throw new InvalidOperationException("could not obtain Azure voice token.");
        string language = configuration.GetAzureLanguageCode() ?? SpeechConfiguration.FallbackLanguage;
        var socket = new AzureSpeechWebSocketNative();
        try
        {
            await socket.ConnectAsync(region, token, language, AzureSpeechProtocol.SimpleFormat);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
        var service = new AzureSpeechToTextService(socket, recorder, configuration, telemetry, host, region, token);
        return new SpeechConnection(socket, language, service);
    }

    public bool Serves(string? language) => _webSocket.IsConnected && _language == language;

    public void Dispose()
    {
        Service.Dispose();
        Leave().Forget("Leaving the speech service");
    }

    /// <summary>Nobody waits until the service has said goodbye.</summary>
    private async Task Leave()
    {
        await _webSocket.CloseAsync();
        _webSocket.Dispose();
    }
}
