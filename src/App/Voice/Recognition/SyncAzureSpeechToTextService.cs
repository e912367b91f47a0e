using Mirevo.Engine.Audio.Files;
using Mirevo.Voice.Access;
using Mirevo.Voice.Recording;

namespace Mirevo.Voice.Recognition;

/// <summary>Understands a recording at once, without a microphone and beside whoever listens.</summary>
/// <param name="language">Such as "en-GB".</param>
public sealed class SyncAzureSpeechToTextService(string language)
{
    private static readonly TimeSpan _longestWait = TimeSpan.FromSeconds(30);

    /// <returns>The first phrase; null, after an entry in the log, if nothing was understood.</returns>
    public async Task<AzureSpeechRecognitionResult?> GetTranscriptionForWAV(string clipPath)
    {
        var (token, region) = await VoiceTokenManager.Instance.GetTokenAsync(VoiceTokenProvider.Azure);
        if (string.IsNullOrEmpty(token) || string.IsNullOrEmpty(region))
            return Fail("Failed to obtain Azure access token or region for transcription.");
        using var socket = new AzureSpeechWebSocketNative();
        var heard = new TaskCompletionSource<AzureSpeechRecognitionResult?>();
        socket.OnError += error => heard.TrySetResult(Fail($"CANCELED: {error}"));
        socket.OnTextMessage += (path, body) =>
        {
            if (path == AzureSpeechProtocol.Phrase)
                heard.TrySetResult(new AzureSpeechRecognitionResult(AzureSpeechProtocol.ReadBody<SpeechPhrase>(body)));
        };
        try
        {
            await socket.ConnectAsync(region, token, language, AzureSpeechProtocol.SimpleFormat);
            await Send(socket, await Task.Run(() => ReadSamples(clipPath)));
            var result = await heard.Task.WaitAsync(_longestWait);
            await socket.CloseAsync();
            return result is { Succeeded: true } ? result : null;
        }
        catch (Exception error)
        {
            return Fail($"Error during transcription: {error.Message}");
        }
    }

    private static async Task Send(IAzureSpeechWebSocket socket, byte[] samples)
    {
        string request = AzureSpeechProtocol.NewRequestId();
        await socket.SendTextMessageAsync(
            AzureSpeechProtocol.Config, request, AzureSpeechProtocol.Json, AzureSpeechProtocol.BuildConfigMessage());
        await socket.SendTextMessageAsync(
            AzureSpeechProtocol.Context, request, AzureSpeechProtocol.Json, AzureSpeechProtocol.BuildContextMessage([]));
        await socket.SendBinaryMessageAsync(
            AzureSpeechProtocol.Audio, request, AzureSpeechProtocol.Wave, WavWriter.MakeHeader(AudioFormat.AzureStandard.SampleRate, channels: 1));
        await socket.SendBinaryMessageAsync(AzureSpeechProtocol.Audio, request, AzureSpeechProtocol.Wave, samples);
    }

    /// <summary>The first channel, as speech services want it.</summary>
    private static byte[] ReadSamples(string path)
    {
        var clip = AudioFile.Load(path);
        float[] all = new float[clip.Length * clip.Channels];
        clip.Read(all);
        float[] samples = [.. all.Where((_, i) => i % clip.Channels == 0)];
        return AudioProcessor.ConvertToInt16Bytes(
            AudioProcessor.Resample(samples, clip.Rate, AudioFormat.AzureStandard.SampleRate));
    }

    private static AzureSpeechRecognitionResult? Fail(string message)
    {
        MVLogger.Log(message, LogClassification.Error);
        return null;
    }
}
