/*
 * Gives pack tests a temporary folder with authored packs and a store, and stands between
 * ContentPacks and the real source. ContentPacks receives the fixture itself as its source, so
 * each request passes through here, where it is noted and its stream may be wrapped in a
 * BreakingStream. The settings are read when a file is opened, so a test can change them between
 * downloads without calling Start.
 */
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Catalogues;

namespace Mirevo.Engine.Tests.Packs;

/// <summary>Folders of authored packs, a source that can fail, and a place where packs are kept.</summary>
public sealed class PackFixture : IPackSource, IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("mirevo-packs-").FullName;

    public PackFixture()
    {
        // The sink is static and outlives the fixture, so Dispose has to take it away again.
        Log.Sink = Lines.Add;
        Source = new FolderSource(Authored);
        Start();
    }

    public ContentPacks Packs { get; private set; } = null!;

    /// <summary>
    /// Can be exchanged at any time: requests are forwarded to the source that is set when they
    /// come.
    /// </summary>
    public IPackSource Source { get; set; }

    public List<LogLine> Lines { get; } = [];

    /// <summary>The folder whose folders are packs.</summary>
    public string Authored => Path.Combine(_root, "authored");

    /// <summary>
    /// The path stays the same across Start, which is how a new run finds what an earlier one kept.
    /// </summary>
    public string Kept => Path.Combine(_root, "store");

    /// <summary>Connections break after so many bytes.</summary>
    public long? BreaksAfter { get; set; }

    /// <summary>It is the disk that takes no more.</summary>
    public bool IsDiskFull { get; set; }

    /// <summary>Connections stay open then, and bring nothing more.</summary>
    public bool FallsSilent { get; set; }

    public TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(30);

    /// <summary>Where each file was begun, in order.</summary>
    public List<string> Opened { get; } = [];

    /// <summary>Another run of the program on the same computer.</summary>
    public void Start() => Packs = new ContentPacks(Kept, this);

    public void Write(string path, string text)
    {
        string full = Path.Combine(Authored, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }

    public async Task<PackCatalogue> ReadCatalogueAsync(CancellationToken token) => await Source.ReadCatalogueAsync(token);

    public async Task<Stream> OpenAsync(string path, long offset, CancellationToken token)
    {
        // Noted before the source is asked, so an attempt that fails counts too. Tests match this
        // wording, as in "office/room.txt from 0".
        Opened.Add($"{path} from {offset}");
        var stream = await Source.OpenAsync(path, offset, token);
        // The limit holds for each connection: with 100, one from offset 200 may bring bytes 200
        // to 299.
        return BreaksAfter is { } bytes ? new BreakingStream(stream, bytes, IsDiskFull, FallsSilent) : stream;
    }

    public void Dispose()
    {
        Log.Sink = null;
        Directory.Delete(_root, recursive: true);
    }

    private sealed class BreakingStream(Stream inner, long left, bool isDiskFull, bool fallsSilent) : Stream
    {
        public override bool CanRead => true;

        public override bool CanSeek => false;

        public override bool CanWrite => false;

        public override long Length => throw new NotSupportedException();

        public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

        /// <summary>
        /// With nothing left and no full disk, zero bytes are asked for and 0 comes back, which the
        /// reader takes for the end of the stream. That is how a connection breaks here.
        /// </summary>
        public override int Read(byte[] buffer, int offset, int count)
        {
            // The number becomes the exception's HResult and depends on the platform, so that code
            // which looks at the number instead of the message can recognise the error.
            if (left == 0 && isDiskFull)
                throw new IOException("There is no space left.", OperatingSystem.IsWindows() ? 112 : 28);
            int read = inner.Read(buffer, offset, (int)Math.Min(count, left));
            left -= read;
            return read;
        }

        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken token = default)
        {
            // Ends only when the token is cancelled, and then with an exception. Whoever reads
            // must bring the patience.
            if (left == 0 && fallsSilent)
                await Task.Delay(Timeout.Infinite, token);
            // The base method ends up in Read above, so the bytes are counted in one place for
            // both ways of reading.
            return await base.ReadAsync(buffer, token);
        }

        public override void Flush() => throw new NotSupportedException();

        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

        public override void SetLength(long value) => throw new NotSupportedException();

        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

        protected override void Dispose(bool disposing) => inner.Dispose();
    }
}
