using System.Globalization;
using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Http;
using Mirevo.Engine;

namespace Mirevo.LocalServices.Developers;

internal sealed record DeviceLog(string Content, string AppVersion, string DeviceType);

internal sealed record Story(
    string Name,
    [property: JsonPropertyName("epic_id")] string EpicID,
    [property: JsonPropertyName("project_id")] string ProjectID,
    string Description,
    [property: JsonPropertyName("file_ids")] int[] FileIDs);

/// <summary>Keeps what developers sent as files to open: a log each, and a folder for each report.</summary>
internal sealed class ReportShelf(string dataFolder)
{
    private const int LongestTitle = 60;

    private readonly string _logs = Path.Combine(dataFolder, "logs");
    private readonly string _reports = Path.Combine(dataFolder, "reports");

    /// <summary>Files wait here for the report that names them.</summary>
    private readonly string _files = Path.Combine(dataFolder, "reports", "files");

    /// <returns>Where it lies now.</returns>
    public string Keep(DeviceLog log)
    {
        Directory.CreateDirectory(_logs);
        string path = Path.Combine(_logs, $"{Now()}.txt");
        File.WriteAllText(path, $"{log.AppVersion}, {log.DeviceType}\n\n{log.Content}");
        return path;
    }

    /// <returns>Its number, by which a report can name it.</returns>
    public async Task<int> Keep(IFormFile file)
    {
        int id = Random.Shared.Next(1, int.MaxValue);
        string folder = Directory.CreateDirectory(Path.Combine(_files, $"{id}")).FullName;
        await using var target = File.Create(Path.Combine(folder, AsName(file.FileName)));
        await file.CopyToAsync(target);
        return id;
    }

    /// <returns>Where it lies now.</returns>
    public string Keep(Story story)
    {
        string folder = Directory.CreateDirectory(Path.Combine(_reports, $"{Now()} {AsName(story.Name)}")).FullName;
        File.WriteAllText(
            Path.Combine(folder, "report.txt"),
            $"{story.Name}\n\n{story.Description}\n\nEpic {story.EpicID}, project {story.ProjectID}\n");
        foreach (string waiting in story.FileIDs.Select(id => Path.Combine(_files, $"{id}")).Where(Directory.Exists))
        {
            foreach (string file in Directory.GetFiles(waiting))
                PatientFile.Move(file, Path.Combine(folder, Path.GetFileName(file)));
            PatientFile.DeleteFolder(waiting);
        }
        return folder;
    }

    private static string Now() => TimeProvider.System.GetLocalNow().ToString("yyyy-MM-dd HH.mm.ss.fff", CultureInfo.InvariantCulture);

    /// <summary>Whatever somebody typed becomes the name of a file, and never a path.</summary>
    private static string AsName(string text)
    {
        var letters = text.Take(LongestTitle).Select(static letter => char.IsLetterOrDigit(letter) || letter is ' ' or '.' or '-' ? letter : '_');
        string name = string.Concat(letters).Trim(' ', '.');
        return name.Length > 0 ? name : "unnamed";
    }
}
