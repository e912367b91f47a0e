namespace Mirevo.LocalServices.Content;

/// <summary>The spreadsheets of the authors: folders of the content folder, with a file for each sheet.</summary>
internal sealed class SheetShelf(string contentFolder)
{
    /// <param name="path">Spreadsheet and sheet, with a comma between them.</param>
    /// <returns>Comma-separated text; null if there is no such sheet.</returns>
    public string? Find(string path) => path.Split(',') is [var spreadsheet, var sheet]
        && Choose(Directory.EnumerateDirectories, contentFolder, spreadsheet) is { } folder
        && Choose(Directory.EnumerateFiles, folder, $"{sheet}.csv") is { } file
            ? File.ReadAllText(file)
            : null;

    // Names are compared with what is there: none can lead to another folder.
    public static string? Choose(Func<string, IEnumerable<string>> list, string folder, string name) =>
        Directory.Exists(folder) ? list(folder).FirstOrDefault(path => Path.GetFileName(path) == name) : null;
}
