/*
 * Checks how tables and lists of texts are read: CSV into records, CSV written and read back, a
 * sheet fetched through a test backend, and a JSON list. The People table serves both the direct
 * and the fetched case, with two good rows and one that cannot be read.
 */
using Mirevo.Backend.Client;
using Mirevo.Core.Content;

namespace Mirevo.App.Tests.Core;

public sealed class SheetTests : IDisposable
{
    /// <summary>
    /// Headers match whatever their case or leading blanks. The quoted field holds a comma and
    /// doubled quotes, the blank line is skipped, "abc" is no number, and Cy lacks the last field,
    /// which becomes null.
    /// </summary>
    private const string People = """"
        Name, age,nickname
        Ann,34,"""Ann, the"" bus"

        Bo,abc,x
        Cy,40
        """";

    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void RowsBecomeRecordsByTheirHeaders()
    {
        Assert.Equal([new("Ann", 34, "\"Ann, the\" bus"), new("Cy", 40, null)], CSVUtility.DeserializeCSV<Person>(People));
        Assert.Contains("\"abc\"", Assert.Single(_app.Lines, line => line.Text.StartsWith("Failed to deserialize")).Text);
        Assert.Empty(CSVUtility.DeserializeCSV<Person>("name,age"));
        Assert.Empty(CSVUtility.DeserializeCSV<Person>(""));
    }

    [Fact]
    public void AWrittenTableIsReadAsItWas()
    {
        // Commas, quotes, line breaks and outer blanks each need care in writing or reading to
        // come back the same.
        string[] row = ["plain", "a, b", "say \"so\"", "two\nlines", " blanks ", ""];
        var table = new CSVUtility();
        table.AddRow(row);
        string file = Path.Combine(_app.Folder, "table.csv");
        table.WriteToCsv(file);

        var copy = new CSVUtility();
        copy.ReadFromCsv(file);
        // A missing file must not throw or change the rows already read.
        copy.ReadFromCsv("missing.csv");
        Assert.Equal(row, Assert.Single(copy.GetContent()));
    }

    [Fact]
    public void ASheetIsFetchedThroughTheBackend()
    {
        string folder = Path.Combine(_app.Folder, "content", "people");
        Directory.CreateDirectory(folder);
        // The folder and the file name are what the download below asks for as "people" and "All".
        File.WriteAllText(Path.Combine(folder, "All.csv"), People);
        _app.Launch();
        using var backend = new TestBackend(_app);
        var (rows, problems) = (0, new List<string>());

        Assert.True(Download("All", found => rows = found.Count));
        Assert.Equal(2, rows);
        Assert.False(Download("None", _ => rows = 0));
        // An exception from the callback is reported as a problem with the data instead of
        // reaching the caller.
        Assert.False(Download("All", _ => throw new InvalidOperationException("no room")));
        Assert.Equal(2, rows);
        Assert.Equal(["Failed to get response from server", "Failed to deserialize data: no room"], problems);

        // Runs one download to its end and tells whether it succeeded; its problems gather in the
        // shared list.
        bool Download(string sheet, Action<List<Person>> use) => backend.Finish(GoogleSheetsDownloader.DownloadAndDeserialize(
            FileType.spreadsheet, "people", sheet, use, problems.Add));
    }

    [Fact]
    public void AListOfTextsStaysAsItWasIfItsFileHasNone()
    {
        string good = Path.Combine(_app.Folder, "good.json");
        string bad = Path.Combine(_app.Folder, "bad.json");
        File.WriteAllText(good, """["x", "y"]""");
        File.WriteAllText(bad, """{ "x": 1 }""");
        var list = new JsonStringList { "1", "2", "3" };
        int loaded = 0;
        list.OnLoaded += () => loaded++;
        // The good file comes first and replaces the three numbers. The next holds an object
        // instead of a list and the last does not exist: both loads still complete without an
        // exception, but change nothing and do not raise OnLoaded.
        foreach (string file in new[] { good, bad, "missing.json" })
        {
            var load = list.LoadFromJson(file);
            _app.RunUntil(() => load.IsCompleted);
            Assert.True(load.IsCompletedSuccessfully);
        }
        Assert.Equal(["x", "y"], list);
        Assert.Equal(1, loaded);
    }

    private sealed record Person(string? Name, int Age, string? Nickname);
}
