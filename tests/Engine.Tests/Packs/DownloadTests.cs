/*
 * Puts ContentPacks through downloads from plain folders and from zips, covering sizes, resuming,
 * hashes, paths that lead outside, clearing and overlapping requests. The constructor authors two
 * packs: interview, which depends on office, and office itself. A test calls Zip first if it wants
 * archives, then RefreshAsync to learn the catalogue, then fetches and reads back through
 * DownloadAsync and ReadAsync. The PackFixture is both the source that can break and the record of
 * what was opened. Its Start makes a new ContentPacks over the same store, after which the text
 * loader has to be added again before anything is read.
 */
using System.IO.Compression;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Catalogues;
using Mirevo.Engine.Packs.Downloads;

namespace Mirevo.Engine.Tests.Packs;

public sealed class DownloadTests : IDisposable
{
    private static readonly AssetReference _greeting = new("interview", "texts/greeting.txt");
    private static readonly AssetReference _room = new("office", "room.txt");

    private readonly PackFixture _test = new();

    public DownloadTests()
    {
        // The sizes count below: 1000 bytes here, 0 for the empty file, 24 for pack.json and 10
        // for the room make 1034. The hidden file is not part of that sum.
        _test.Write("interview/texts/greeting.txt", new string('h', 1000));
        _test.Write("interview/empty.txt", "");
        _test.Write("interview/pack.json", """{"dependsOn":["office"]}""");
        _test.Write("interview/.hidden", "An editor's own file");
        _test.Write("office/room.txt", "four walls");
        _test.Packs.Assets.AddLoader(static (path, _) => File.ReadAllText(path));
    }

    /// <summary>
    /// Looked up on each use, because Start replaces the instance and a copy kept in a field would
    /// still speak to the old one.
    /// </summary>
    private ContentPacks Packs => _test.Packs;

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task APackComesWithWhatItDependsOn(bool zipped)
    {
        if (zipped)
            Zip();
        Assert.Null(Packs.DownloadSizeOf(_greeting)); // Nobody was asked yet.
        Assert.True(await Packs.RefreshAsync());
        long size = Packs.DownloadSizeOf(_greeting)!.Value;
        Assert.Equal(size, Packs.DownloadSizeOf(_greeting, _room)); // The room is in it already.
        if (!zipped)
            Assert.Equal(1000 + 24 + 10, size);

        var download = await DownloadAsync(_greeting);
        Assert.Equal((DownloadStatus.Succeeded, 1, size), (download.Status, download.Fraction, download.Received));
        Assert.Equal(0, Packs.DownloadSizeOf(_greeting, _room));
        Assert.Equal("four walls", await ReadAsync(_room));
        Assert.Equal(1000, (await ReadAsync(_greeting))?.Length);
        // One index for each of the two packs, and no archive left once its files are unpacked.
        Assert.Equal(2, Directory.EnumerateFiles(_test.Kept, "index.json", SearchOption.AllDirectories).Count());
        Assert.Empty(Directory.EnumerateFiles(_test.Kept, "*.zip", SearchOption.AllDirectories));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task ADownloadThatIsCutOffGoesOnWhereItWas(bool zipped)
    {
        if (zipped)
            Zip();
        await Packs.RefreshAsync();
        // Each connection ends after 100 bytes, so neither the 1000-byte text nor the archive gets
        // through before the download gives up.
        _test.BreaksAfter = 100;
        var download = await DownloadAsync(_greeting);
        Assert.Equal(DownloadStatus.Failed, download.Status);
        // Unzipped, 300 bytes of the text alone are 300 / 1034, about 0.29. The range leaves room
        // for the small files and for the different size of an archive.
        Assert.InRange(download.Fraction, 0.2f, 0.9f);
        Assert.Null(await ReadAsync(_greeting));

        // The new instance knows only what is on disk, so going on from 300 below proves that
        // three pieces of 100 bytes were kept there.
        _test.Start();
        Packs.Assets.AddLoader(static (path, _) => File.ReadAllText(path));
        await Packs.RefreshAsync();
        _test.BreaksAfter = null;
        _test.Opened.Clear();
        download = await DownloadAsync(_greeting);
        Assert.Equal((DownloadStatus.Succeeded, 1), (download.Status, download.Fraction));
        Assert.Contains(_test.Opened, static opened => opened.EndsWith(" from 300", StringComparison.Ordinal));
        Assert.Equal(1000, (await ReadAsync(_greeting))?.Length);
    }

    [Fact]
    public async Task AServerThatFallsSilentIsAskedAgain()
    {
        await Packs.RefreshAsync();
        (_test.BreaksAfter, _test.FallsSilent, _test.Patience) = (400, true, TimeSpan.FromSeconds(0.1));
        // Connections bring 400 bytes and then hang: one from 0, one from 400, and one from 800
        // for the last 200. The 30 seconds turn an endless wait into a failed test.
        var download = await DownloadAsync(_greeting).WaitAsync(TimeSpan.FromSeconds(30), TestContext.Current.CancellationToken);
        Assert.Equal(DownloadStatus.Succeeded, download.Status);
        Assert.Contains(_test.Opened, static opened => opened.EndsWith(" from 800", StringComparison.Ordinal));
    }

    [Fact]
    public async Task OnlyWhatNobodyFetchesMakesRoom()
    {
        await Packs.RefreshAsync();
        (_test.BreaksAfter, _test.FallsSilent) = (100, true);
        var download = Packs.Download(_greeting);
        // Something must have arrived first, or the folder would hold nothing to spare. The
        // connection hangs after its 100 bytes, so the download is still at work when the clean-up
        // comes.
        while (download.Received == 0)
            await Task.Delay(1);
        await Packs.GiveUpUnfinishedAsync();
        Assert.NotEmpty(Incoming());

        download.Cancel();
        await download.Completion;
        await Packs.GiveUpUnfinishedAsync();
        Assert.Empty(Incoming());

        string[] Incoming() => Directory.GetFileSystemEntries(Path.Combine(_test.Kept, "incoming"));
    }

    [Fact]
    public async Task ADownloadForWhichThereIsNoRoomTakesNone()
    {
        await Packs.RefreshAsync();
        (_test.BreaksAfter, _test.IsDiskFull) = (100, true);
        var download = await DownloadAsync(_greeting);
        Assert.Equal(DownloadStatus.Failed, download.Status);
        // Searches the whole store, unfinished downloads included: the 100 bytes that came before
        // the error must not stay under this name.
        Assert.Empty(Directory.GetFiles(_test.Kept, "greeting.txt", SearchOption.AllDirectories));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task AWrongHashKeepsThePackOut(bool zipped)
    {
        if (zipped)
            Zip();
        // The catalogue is read while the file is still right, so it holds the hash of the good
        // bytes.
        await Packs.RefreshAsync();
        string file = zipped
            ? Directory.GetFiles(Zips, "office-*.zip").Single()
            : Path.Combine(_test.Authored, "office/room.txt");
        byte[] right = await File.ReadAllBytesAsync(file, TestContext.Current.CancellationToken);
        byte[] wrong = [.. right];
        // One bit changes and the length stays, so size alone cannot tell. In the plain file the w
        // of "walls", 0x77, becomes 0x76, a v.
        wrong[5] ^= 1;
        await File.WriteAllBytesAsync(file, wrong, TestContext.Current.CancellationToken);
        var download = await DownloadAsync(_room);
        Assert.Equal((DownloadStatus.Failed, 0), (download.Status, download.Fraction));
        Assert.NotEqual(0, Packs.DownloadSizeOf(_room));
        Assert.Null(await ReadAsync(_room));

        await File.WriteAllBytesAsync(file, right, TestContext.Current.CancellationToken);
        Assert.Equal(DownloadStatus.Succeeded, (await DownloadAsync(_room)).Status);
        Assert.Equal("four walls", await ReadAsync(_room));
    }

    [Fact]
    public async Task AKeptPackWhoseBytesHaveChangedIsFetchedAgain()
    {
        await Packs.RefreshAsync();
        await DownloadAsync(_room);
        string kept = Directory.GetFiles(_test.Kept, "room.txt", SearchOption.AllDirectories).Single();
        // Ten bytes, like the text it replaces, so a comparison of lengths would find the pack
        // whole.
        File.WriteAllText(kept, "five walls");

        _test.Start();
        Packs.Assets.AddLoader(static (path, _) => File.ReadAllText(path));
        await Packs.RefreshAsync();
        Assert.NotEqual(0, Packs.DownloadSizeOf(_room));
        Assert.Equal(DownloadStatus.Succeeded, (await DownloadAsync(_room)).Status);
        Assert.Equal("four walls", await ReadAsync(_room));
    }

    [Fact]
    public void GapsInACatalogueStopNothing()
    {
        // The null pack and the null file are dropped and the null dependsOn reads as an empty
        // list, which leaves one pack with one file of size 1.
        var catalogue = PackCatalogue.Read("""
            { "packs": [null, { "id": "unit", "version": "1", "dependsOn": null, "files": [null, { "path": "a", "size": 1, "hash": "b" }] }] }
            """);
        var pack = Assert.Single(catalogue.Packs);
        Assert.Equal(("a", 1L), (Assert.Single(pack.Files).Path, pack.DownloadSize));
        Assert.Empty(pack.DependsOn);
    }

    /// <summary>
    /// Each row is wrong in one place: five in the path, one in the ID, one in the version.
    /// Backslashes and drive letters must be refused even on systems where they are ordinary
    /// characters in a name.
    /// </summary>
    [Theory]
    [InlineData("evil", "1", "../../../../outside.txt")]
    [InlineData("evil", "1", "a/../../outside.txt")]
    [InlineData("evil", "1", "/tmp/outside.txt")]
    [InlineData("evil", "1", "..\\outside.txt")]
    [InlineData("evil", "1", "C:outside.txt")]
    [InlineData("../evil", "1", "outside.txt")]
    [InlineData("evil", "..", "outside.txt")]
    public async Task APackThatLeadsOutOfItsFolderIsRefused(string id, string version, string path)
    {
        var office = PackMaker.Describe(_test.Authored).Find("office")!;
        var evil = office with { ID = id, Version = version, Files = [office.Files[0] with { Path = path }] };
        var catalogue = new PackCatalogue { Packs = [evil, office] };
        File.WriteAllText(Path.Combine(_test.Authored, PackCatalogue.FileName), catalogue.Write());
        Assert.True(await Packs.RefreshAsync());
        // The bad pack is left out by itself: the refresh still succeeds, and office, listed after
        // it, stays.
        Assert.Equal("office", Assert.Single(Packs.Catalogue.Packs).ID);
        Assert.Equal(DownloadStatus.Failed, (await DownloadAsync(new AssetReference(id, path))).Status);
    }

    [Fact]
    public async Task AZipWritesOnlyWhatItsIndexLists()
    {
        Zip();
        string zip = Directory.GetFiles(Zips, "office-*.zip").Single();
        // The archive has to be closed before it is described below, because its changes are
        // written to disk on disposal.
        using (var archive = ZipFile.Open(zip, ZipArchiveMode.Update))
        {
            using var entry = new StreamWriter(archive.CreateEntry("../../../../outside.txt").Open());
            entry.Write("Got out");
        }
        var catalogue = PackCatalogue.Read(File.ReadAllText(Path.Combine(Zips, PackCatalogue.FileName)));
        // Describes the folder of zips as if it were a pack, to get the size and hash of the
        // altered archive. With the old hash the download would fail before unpacking, and the
        // extra entry would never be put to the test.
        var changed = PackMaker.Describe(Path.GetDirectoryName(Zips)!).Find("zips")!.Files;
        catalogue = catalogue with
        {
            Packs = [.. catalogue.Packs.Select(pack => pack with { Archive = changed.First(file => file.Path == pack.Archive!.Path) })],
        };
        File.WriteAllText(Path.Combine(Zips, PackCatalogue.FileName), catalogue.Write());
        await Packs.RefreshAsync();
        Assert.Equal(DownloadStatus.Succeeded, (await DownloadAsync(_room)).Status);
        Assert.Equal("four walls", await ReadAsync(_room));
        Assert.Empty(Directory.EnumerateFiles(Path.GetDirectoryName(_test.Kept)!, "outside.txt", SearchOption.AllDirectories));
    }

    [Fact]
    public async Task AnEditedPackIsFetchedAgainAndTheOldOneServesUntilThen()
    {
        await Packs.RefreshAsync();
        await DownloadAsync(_room);
        _test.Write("office/room.txt", "five walls");
        // The edit goes unnoticed until a refresh asks the source again.
        Assert.Equal(0, Packs.DownloadSizeOf(_room));
        await Packs.RefreshAsync();
        Assert.Equal(10, Packs.DownloadSizeOf(_room));
        Assert.Equal("four walls", await ReadAsync(_room));
        await DownloadAsync(_room);
        Assert.Equal("five walls", await ReadAsync(_room));
        // The folder of the old version is gone once the new one has arrived.
        Assert.Single(Directory.GetDirectories(Path.Combine(_test.Kept, "kept", "office")));
    }

    [Fact]
    public async Task WhatIsKeptServesWithoutASource()
    {
        await Packs.RefreshAsync();
        await DownloadAsync(_greeting);
        // There is no such folder, so the refresh returns false and the answers below come from
        // the store alone.
        _test.Source = new FolderSource(Path.Combine(_test.Authored, "nowhere"));
        _test.Start();
        Packs.Assets.AddLoader(static (path, _) => File.ReadAllText(path));
        Assert.False(await Packs.RefreshAsync());
        Assert.Equal(0, Packs.DownloadSizeOf(_greeting));
        Assert.Equal("four walls", await ReadAsync(_room));

        // Somebody deletes a file: the pack is not whole any more.
        File.Delete(Directory.GetFiles(_test.Kept, "room.txt", SearchOption.AllDirectories).Single());
        _test.Start();
        // Null means that the size is unknown, where 0 would mean that nothing is missing. The
        // greeting is affected although the deleted file is in office, because its pack depends on
        // that one.
        Assert.Null(Packs.DownloadSizeOf(_greeting));
    }

    [Fact]
    public async Task OnePackOrAllCanBeCleared()
    {
        await Packs.RefreshAsync();
        await DownloadAsync(_greeting);
        await Packs.ClearAsync("office");
        // The size for the greeting counts the office as well, so the 10 bytes of the room are
        // missing again.
        Assert.Equal(10, Packs.DownloadSizeOf(_greeting));
        await DownloadAsync(_greeting);
        await Packs.ClearAllAsync();
        Assert.Equal(1034, Packs.DownloadSizeOf(_greeting));
        Assert.Equal(DownloadStatus.Succeeded, (await DownloadAsync(_greeting)).Status);
    }

    [Fact]
    public async Task TwoDownloadsOfOnePackBothSucceed()
    {
        await Packs.RefreshAsync();
        // Both need office and may run at the same time, yet its file is opened just once.
        var (one, other) = (Packs.Download(_greeting), Packs.Download(_greeting, _room));
        await Task.WhenAll(one.Completion, other.Completion);
        Assert.Equal((DownloadStatus.Succeeded, 1), (one.Status, one.Fraction));
        Assert.Equal((DownloadStatus.Succeeded, 1), (other.Status, other.Fraction));
        Assert.Single(_test.Opened, static opened => opened.StartsWith("office/room.txt", StringComparison.Ordinal));
    }

    /// <summary>
    /// Lies beside the store in the same temporary folder, so the fixture's Dispose removes it too.
    /// </summary>
    private string Zips => Path.Combine(Path.GetDirectoryName(_test.Kept)!, "zips");

    /// <summary>
    /// Has to run before RefreshAsync, which reads the catalogue of the source that is set at that
    /// moment.
    /// </summary>
    private void Zip()
    {
        PackMaker.Write(_test.Authored, Zips);
        _test.Source = new FolderSource(Zips);
    }

    /// <summary>
    /// Completion ends without an exception for a failed download too, so callers judge by Status.
    /// </summary>
    private async Task<PackDownload> DownloadAsync(AssetReference reference)
    {
        var download = Packs.Download(reference);
        await download.Completion;
        return download;
    }

    /// <summary>
    /// Gives null when the load brings no asset, as for a pack that was refused or has not been
    /// fetched.
    /// </summary>
    private async Task<string?> ReadAsync(AssetReference reference)
    {
        var load = Packs.Load<string>(reference);
        await load.Completion;
        return load.Asset;
    }
}
