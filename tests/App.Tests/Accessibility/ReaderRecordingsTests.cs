/*
 * Checks that a damaged download of the reader's recordings is not kept as if it were whole. The
 * test packs one clip into an archive in the content folder, lets the backend spoil two requests
 * for it, and asks for the download three times.
 */
using System.IO.Compression;
using Mirevo.LocalServices;
using Mirevo.Sessions.Units;

namespace Mirevo.App.Tests.Accessibility;

public sealed class ReaderRecordingsTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    public ReaderRecordingsTests() => _backend = new TestBackend(_app);

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void AnArchiveThatDidNotArriveWholeIsFetchedAgain()
    {
        string shelf = Path.Combine(_app.Folder, "content", "reader");
        Directory.CreateDirectory(Path.Combine(shelf, "clips", "en"));
        // The clip "menu/play" is stored with a dash for the slash, below the folder of its
        // language.
        File.WriteAllText(Path.Combine(shelf, "clips", "en", "menu-play.ogg"), "sound");
        ZipFile.CreateFromDirectory(Path.Combine(shelf, "clips"), Path.Combine(shelf, "words.zip"));
        Keys.ScreenReaderAddress.Set($"{Keys.MirevoRegionalEndpoint.Value}/reader");
        var bank = new ScreenReaderBank { FileName = "words" };

        // The faults are used up in this order: first a broken connection, then a reply that is no
        // archive. The third request meets neither and succeeds.
        _backend.Faults.Add(new Fault { Path = "/reader", Cut = true });
        _backend.Faults.Add(new Fault { Path = "/reader", Reply = "half of it" });
        foreach (bool arrives in new[] { false, false, true })
        {
            var download = ScreenReaderAssetsHandler.DownloadScreenReaderAssets_Async(bank);
            _app.RunUntil(() => download.IsCompleted);
            Assert.Equal(arrives, ScreenReaderAssetsHandler.FindClip(bank, "en", "menu/play") is not null);
        }
    }
}
