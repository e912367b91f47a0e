using Mirevo.Backend.Client;
using Mirevo.Engine;
using Mirevo.Voice.Access;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Voice.Diagnostics;

/// <summary>
/// Finds out why the application cannot work on this device or in this network. Whatever goes wrong is a result, being
/// cancelled too.
/// </summary>
public static class InAppDiagnosticTests
{
    public const string ERROR_LOCALISATION_PREFIX = "errors/systemInformation/";

    private const int SpeechTimeout = 8000;

    private static readonly TimeSpan _answerTimeout = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan _hostTimeout = TimeSpan.FromSeconds(10);

    /// <summary>Opens nothing, so that nobody is asked or recorded.</summary>
    public static DiagnosticStatusResult MicrophoneCheck()
    {
        var microphone = MVMicrophone.Instance;
        if (microphone is null || microphone.GetDeviceCount() == 0)
            return Fail("microphoneCheck/noMicrophone");
        return microphone.PermissionState == MVMicrophone.PermissionStates.DENIED
            ? Fail("microphoneCheck/androidPermission")
            : DiagnosticStatusResult.Pass();
    }

    public static DiagnosticStatusResult InternetCheck() =>
        AppSettings.Features.Internet ? DiagnosticStatusResult.Pass() : Fail("internetCheck/noInternet");

    /// <summary>Asks the backend for a greeting.</summary>
    public static Task<DiagnosticStatusResult> MirevoServiceCheck(CancellationToken token) =>
        CheckAnswer("mirevoServiceCheck", NetworkConnections.URL(NetworkConnections.Service.Mirevo, "hello"), token);

    /// <summary>Asks for a small file in the place where everybody's downloads lie.</summary>
    public static Task<DiagnosticStatusResult> CloudStoragePingCheck(CancellationToken token)
    {
        const string File = "builds/ping.json";
        string address = Keys.CloudStorage.Value is { Length: > 0 } storage
            ? $"{storage}/{File}"
            : NetworkConnections.URL(NetworkConnections.Service.Mirevo, File);
        return CheckAnswer("cloudStoragePingCheck", address, token);
    }

    /// <summary>Sees whether a firewall keeps hosts of the engine's maker away. Any answer of theirs will do.</summary>
    public static async Task<DiagnosticStatusResult> EngineServicesWhitelistCheck(CancellationToken token)
    {
        const string Check = "engineServicesWhitelistCheck";
        string[] hosts = Keys.EngineServiceHosts.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (hosts.Length == 0)
            return DiagnosticStatusResult.NotApplicable(null, "No hosts are set");
        foreach (string host in hosts)
        {
            try
            {
                var reply = await SendRequestAsync(HttpMethod.Head, $"{host}/", _hostTimeout, token);
                if (IsTransportFailure(reply))
                    return Fail($"{Check}/unreachable", $"{host} -> {reply.Message} (result=ConnectionError, code={reply.Status})");
            }
            catch (OperationCanceledException)
            {
                return Fail($"{Check}/cancelled");
            }
        }
        return DiagnosticStatusResult.Pass();
    }

    /// <summary>Opens the way to the speech service and says nothing there.</summary>
    public static async Task<DiagnosticStatusResult> SpeechToTextCheck(CancellationToken token)
    {
        const string Check = "speechToTextCheck";
        var (accessToken, region) = await GetVoiceToken();
        if (token.IsCancellationRequested)
            return Fail($"{Check}/cancelled");
        if (string.IsNullOrEmpty(accessToken) || string.IsNullOrEmpty(region))
            return Fail($"{Check}/failed", "Failed to obtain Azure access token");
        var socket = new AzureSpeechWebSocketNative();
        string language = SpeechRecognitionManager.Instance?.ServiceLanguage ?? SpeechConfiguration.FallbackLanguage;
        var connecting = socket.ConnectAsync(region, accessToken, language, AzureSpeechProtocol.SimpleFormat);
        try
        {
            using var end = CancellationTokenSource.CreateLinkedTokenSource(token);
            var first = await Task.WhenAny(connecting, MVAsyncUtilities.Delay(SpeechTimeout, end.Token));
            await end.CancelAsync();
            if (token.IsCancellationRequested)
                return Fail($"{Check}/cancelled");
            if (first != connecting)
                return Fail($"{Check}/timeout");
            await connecting;
            return DiagnosticStatusResult.Pass();
        }
        catch (NotSupportedException error)
        {
            return Fail($"{Check}/language", error.Message);
        }
        catch (Exception error)
        {
            return Fail($"{Check}/failed", error.Message);
        }
        finally
        {
            await socket.CloseAsync();
            socket.Dispose();
            // It fails now if it still went on, and nobody else looks at that.
            _ = connecting.ContinueWith(static task => task.Exception, TaskScheduler.Default);
        }
    }

    private static async Task<DiagnosticStatusResult> CheckAnswer(string check, string address, CancellationToken token)
    {
        try
        {
            var reply = await SendRequestAsync(HttpMethod.Get, address, _answerTimeout, token);
            return reply.Succeeded ? DiagnosticStatusResult.Pass() : Fail($"{check}/unreachable", reply.Message);
        }
        catch (OperationCanceledException)
        {
            return Fail($"{check}/cancelled");
        }
    }

    /// <summary>Without headers: whoever cannot sign in needs these checks most.</summary>
    /// <exception cref="OperationCanceledException">The caller's token ended it.</exception>
    private static async Task<RestReply> SendRequestAsync(HttpMethod method, string address, TimeSpan timeout, CancellationToken token)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(token);
        end.CancelAfter(timeout);
        try
        {
            return await World.Current.Services.Get<RestClient>().Send(method, address, [], token: end.Token);
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
            return new RestReply(0, "", $"No answer within {timeout.TotalSeconds:0} s");
        }
    }

    /// <summary>Nobody answered, not even with an error.</summary>
    private static bool IsTransportFailure(RestReply reply) => reply.Status == 0;

    /// <summary>No sign of loading lies over the panel that shows the checks.</summary>
    private static Task<(string? AccessToken, string? Region)> GetVoiceToken()
    {
        bool wasSuppressed = VoiceTokenManager.SuppressLoading;
        VoiceTokenManager.SuppressLoading = true;
        try
        {
            return VoiceTokenManager.Instance.GetTokenAsync(VoiceTokenProvider.Azure); // It decides before it waits.
        }
        finally
        {
            VoiceTokenManager.SuppressLoading = wasSuppressed;
        }
    }

    private static DiagnosticStatusResult Fail(string term, string? advancedReason = null) =>
        DiagnosticStatusResult.Fail(Localisation.GetText(ERROR_LOCALISATION_PREFIX + term), advancedReason);
}
