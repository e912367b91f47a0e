namespace Mirevo.LocalServices.Content;

/// <summary>The units that lie in the content folder, each in a folder named like its id.</summary>
internal sealed class UnitList(string contentFolder)
{
    private readonly DirectoryInfo _folder = new(Path.Combine(contentFolder, "units"));

    public string[] IDs => _folder.Exists
        ? [.. _folder.EnumerateDirectories().Select(static unit => unit.Name).Order(StringComparer.Ordinal)]
        : [];

    public string Joined => string.Join(',', IDs);
}
