/*
 * Moves a stream forward by reading and discarding, which also works where it cannot seek.
 */
namespace Mirevo.Engine.Packs;

internal static class StreamExtensions
{
    public static async Task SkipAsync(this Stream stream, long count, CancellationToken token)
    {
        byte[] buffer = new byte[Math.Min(81920, count)];
        while (count > 0)
        {
            // Asks for no more than remains, so the stream stops exactly after the skipped bytes.
            int read = await stream.ReadAsync(buffer.AsMemory(0, (int)Math.Min(buffer.Length, count)), token);
            if (read == 0)
                throw new EndOfStreamException("the content ended early");
            count -= read;
        }
    }
}
