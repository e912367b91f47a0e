using System.Collections.Concurrent;
using System.IO.Compression;
using Mirevo.Engine.Packs.Catalogues;

namespace Mirevo.Engine.Packs.Downloads;

/// <summary>Brings whole packs from a source into the store, off the main thread.</summary>
internal sealed class PackFetcher(IPackSource source, PackStore store)
{
    private readonly ConcurrentDictionary<string, SemaphoreSlim> _turns = [];

    /// <param name="received">Hears of bytes as they come.</param>
    public async Task FetchAsync(PackInfo pack, Action<long> received, CancellationToken token)
    {
        // Two units may want the same room at once: the second waits and finds it here.
        var turn = _turns.GetOrAdd(pack.ID, static _ => new SemaphoreSlim(1));
        await turn.WaitAsync(token);
        try
        {
            if (store.Has(pack))
            {
                received(pack.DownloadSize);
                return;
            }
            if (pack.Archive is { } archive)
                await FetchArchiveAsync(pack, archive, received, token);
            else
                await FetchFilesAsync(pack, received, token);
            store.Keep(pack);
        }
        catch (Exception error) when (DiskSpace.IsUsedUp(error))
        {
            store.GiveUp(pack.ID); // Learners need the last bytes for what they do.
            throw;
        }
        finally
        {
            turn.Release();
        }
    }

    /// <summary>Deletes what is left of downloads that nobody goes on with at the moment.</summary>
    public void GiveUpUnfinished()
    {
        foreach (string id in store.FindUnfinished())
        {
            if (!_turns.TryGetValue(id, out var turn) || turn.CurrentCount > 0)
                store.GiveUp(id);
        }
    }

    private async Task FetchFilesAsync(PackInfo pack, Action<long> received, CancellationToken token)
    {
        foreach (var file in pack.Files)
        {
            string target = PackPath.Below(store.IncomingFilesOf(pack), file.Path);
            await new FileDownload(source.OpenAsync, file, $"{pack.ID}/{file.Path}", target, received) { Patience = source.Patience }.RunAsync(token);
        }
    }

    private async Task FetchArchiveAsync(PackInfo pack, PackFile archive, Action<long> received, CancellationToken token)
    {
        string folder = store.IncomingFilesOf(pack);
        string path = $"{folder}.zip";
        await new FileDownload(source.OpenAsync, archive, archive.Path, path, received) { Patience = source.Patience }.RunAsync(token);
        await using (var zip = await ZipFile.OpenReadAsync(path, token))
        {
            // Only what the index lists comes out, each with its own size and hash.
            foreach (var file in pack.Files)
                await new FileDownload(Open, file, file.Path, PackPath.Below(folder, file.Path), static _ => { }).RunAsync(token);

            async Task<Stream> Open(string name, long offset, CancellationToken token)
            {
                var entry = zip.GetEntry(name) ?? throw new PackException($"{archive.Path} lacks {name}");
                var content = await entry.OpenAsync(token);
                await content.SkipAsync(offset, token);
                return content;
            }
        }
        PatientFile.Delete(path);
    }
}
