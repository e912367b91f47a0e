using Mirevo.Engine.Packs.Catalogues;

namespace Mirevo.Engine.Packs.Downloads;

public enum DownloadStatus
{
    Running,
    Succeeded,
    Failed,
}

/// <summary>
/// Packs on their way here. What has come stays, and the next download goes on from there, unless the disk is full.
/// </summary>
public sealed class PackDownload
{
    private readonly CancellationTokenSource _cancel = new();
    private long _received;

    internal PackDownload(PackFetcher fetcher, IReadOnlyList<PackInfo> packs)
    {
        Total = packs.Sum(static pack => pack.DownloadSize);
        Completion = RunAsync(fetcher, packs);
    }

    /// <summary>One that cannot even begin.</summary>
    internal PackDownload(string problem)
    {
        Problem = problem;
        Status = DownloadStatus.Failed;
        Completion = Task.CompletedTask;
        Log.Error("Packs", $"Download failed: {problem}");
    }

    /// <summary>Bytes, those included that were here before.</summary>
    public long Total { get; }

    public long Received => Interlocked.Read(ref _received);

    /// <summary>The share of bytes that is here, from 0 to 1.</summary>
    public float Fraction => Total == 0 ? 1 : Math.Clamp(Received / (float)Total, 0, 1);

    public DownloadStatus Status { get; private set; }

    /// <summary>Why it failed, for the log.</summary>
    public string Problem { get; private set; } = "";

    /// <summary>Ends with the download and never throws: look at the status.</summary>
    public Task Completion { get; }

    public void Cancel() => _cancel.Cancel();

    private async Task RunAsync(PackFetcher fetcher, IReadOnlyList<PackInfo> packs)
    {
        try
        {
            foreach (var pack in packs)
                await Task.Run(() => fetcher.FetchAsync(pack, Receive, _cancel.Token));
            Status = DownloadStatus.Succeeded;
        }
        catch (Exception error)
        {
            Problem = error.Message;
            Status = DownloadStatus.Failed;
            if (!_cancel.IsCancellationRequested)
                Log.Error("Packs", $"Download failed: {error.Message}");
        }
    }

    private void Receive(long bytes) => Interlocked.Add(ref _received, bytes);
}
