using System.Security.Cryptography;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Whisper.net.Ggml;

namespace Mirevo.LocalServices.Speech;

/// <summary>Where a speech model comes from.</summary>
/// <param name="Way">Leads to it.</param>
/// <param name="Sum">SHA-1 of the whole file.</param>
public sealed record ModelSource(HttpMessageHandler Way, string Sum)
{
    /// <summary>"base" of Whisper, 148 MB, from those who make it for this library.</summary>
    public static ModelSource Usual => new(WebAccess.MakeHandler(), "465707469ff3a37a2b9b8d8f89f2f99de7299dac");
}

/// <summary>Fetches a speech model. What has come of it stays when that is interrupted, and the next time goes on from there.</summary>
internal sealed class ModelFetch(string file, ModelSource source, Action<string> log)
{
    private const int BufferLength = 1 << 16;

    /// <summary>Without a byte for so long there is no connection.</summary>
    private static readonly TimeSpan _longestSilence = TimeSpan.FromSeconds(8);

    public async Task Run(CancellationToken end)
    {
        string part = $"{file}.part";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(part)!);
            await using (var target = new FileStream(part, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None))
            {
                await GoOn(target, end);
                target.Position = 0;
                if (Convert.ToHexStringLower(await SHA1.HashDataAsync(target, end)) != source.Sum)
                {
                    target.SetLength(0);
                    log("The speech model that was fetched is damaged, and was thrown away. The next start tries again.");
                    return;
                }
            }
            PatientFile.Move(part, file);
            log("The speech model is here: speech is understood better from now on.");
        }
        catch (Exception) when (end.IsCancellationRequested)
        {
            // The next start goes on.
        }
        catch (Exception error) when (error is HttpRequestException or IOException or UnauthorizedAccessException or OperationCanceledException)
        {
            string reason = error is OperationCanceledException ? "there is no answer" : error.Message;
            log($"The better speech model cannot be fetched now ({reason}). The built-in recogniser serves.");
        }
    }

    private async Task GoOn(FileStream target, CancellationToken end)
    {
        using var way = new Onward(target.Length, source.Way);
        using var client = new HttpClient(way) { Timeout = Timeout.InfiniteTimeSpan };
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(end);
        patience.CancelAfter(_longestSilence);
        try
        {
            await using var model = await new WhisperGgmlDownloader(client).GetGgmlModelAsync(GgmlType.Base, cancellationToken: patience.Token);
            if (!way.GoesOn)
                target.SetLength(0);
            target.Position = target.Length;
            byte[] buffer = new byte[BufferLength];
            while (await model.ReadAsync(buffer, patience.Token) is > 0 and var count)
            {
                await target.WriteAsync(buffer.AsMemory(0, count), end);
                patience.CancelAfter(_longestSilence);
            }
        }
        catch (HttpRequestException error) when (error.StatusCode == System.Net.HttpStatusCode.RequestedRangeNotSatisfiable)
        {
            // All of it had come before.
        }
    }

    /// <summary>Asks only for what is missing.</summary>
    private sealed class Onward(long start, HttpMessageHandler way) : DelegatingHandler(way)
    {
        /// <summary>The answer begins there, and not with the first byte.</summary>
        public bool GoesOn { get; private set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            if (start > 0)
                request.Headers.Range = new(start, null);
            var response = await base.SendAsync(request, token);
            GoesOn = response.StatusCode == System.Net.HttpStatusCode.PartialContent;
            return response;
        }
    }
}
