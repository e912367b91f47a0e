/*
 * Appends to a partial file until it has the announced size, then compares its hash with the
 * announced one. RunAsync repeats both steps after a failure, and each attempt starts from the
 * length on disk, so only what is missing is fetched. PackFetcher uses it both for files from a
 * source and for unpacking zip entries.
 */
using System.Security.Cryptography;
using Mirevo.Engine.Packs.Catalogues;

namespace Mirevo.Engine.Packs.Downloads;

/// <summary>Brings one file here, going on from what an earlier attempt left.</summary>
/// <param name="open">Opens an address from a byte on.</param>
/// <param name="received">Hears of bytes as they come, and of those that were here already. Takes back what was wrong.</param>
internal sealed class FileDownload(
    Func<string, long, CancellationToken, Task<Stream>> open, PackFile file, string address, string path, Action<long> received)
{
    private const int Attempts = 3;

    /// <summary>A connection without any news for so long is dead.</summary>
    public TimeSpan Patience { get; init; } = Timeout.InfiniteTimeSpan;

    public async Task RunAsync(CancellationToken token)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Counted once, before the loop: a retry goes on from bytes that were already reported.
        received(LengthHere());
        for (int attempt = 1; ; attempt++)
        {
            // A full disk, a cancellation or the last attempt's error goes straight to the caller.
            try
            {
                await GoOnAsync(token);
                await CheckAsync(token);
                return;
            }
            catch (Exception error) when (attempt < Attempts && !DiskSpace.IsUsedUp(error)
                && error is IOException or HttpRequestException or PackException)
            {
                Log.Warning("Packs", $"{address}: {error.Message}; attempt {attempt} of {Attempts}");
            }
        }
    }

    private long LengthHere() => new FileInfo(path) is { Exists: true } here ? here.Length : 0;

    private async Task GoOnAsync(CancellationToken token)
    {
        await using var target = new FileStream(path, FileMode.Append);
        // Append mode starts at the end, so the position is the length so far. A file of full size
        // opens no connection and goes on to the hash check.
        if (target.Position >= file.Size)
            return;
        await using var incoming = await open(address, target.Position, token);
        byte[] buffer = new byte[81920];
        while (target.Position < file.Size)
        {
            // Stops at the announced size even if more is sent: of 100,000 bytes the first read
            // asks for 81,920, and after a full one the next asks for 18,080.
            int count = (int)Math.Min(buffer.Length, file.Size - target.Position);
            int read = await ReadAsync(incoming, buffer.AsMemory(0, count), token);
            if (read == 0)
                throw new EndOfStreamException($"the connection ended after {target.Position} of {file.Size} bytes");
            await target.WriteAsync(buffer.AsMemory(0, read), token);
            received(read);
        }
    }

    private async Task<int> ReadAsync(Stream stream, Memory<byte> buffer, CancellationToken token)
    {
        // A new limit for each read: Patience bounds one silence, not the whole download.
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(token);
        limit.CancelAfter(Patience);
        try
        {
            return await stream.ReadAsync(buffer, limit.Token);
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
            // The caller did not cancel, so the limit ran out; as an IOException it can be
            // retried.
            throw new IOException($"nothing came for {Patience.TotalSeconds} s");
        }
    }

    /// <summary>Deletes a file that is not the one that was announced.</summary>
    private async Task CheckAsync(CancellationToken token)
    {
        string hash;
        await using (var written = File.OpenRead(path))
            hash = Convert.ToHexStringLower(await SHA256.HashDataAsync(written, token));
        if (hash == file.Hash.ToLowerInvariant())
            return;
        // Comes before the delete, while the length can still be read; the next attempt starts at
        // byte 0.
        received(-LengthHere());
        PatientFile.Delete(path);
        throw new PackException("the content is not what its catalogue says");
    }
}
