namespace Mirevo.LocalServices.Content;

/// <summary>The units that lie in the content folder, each in a folder named like its id.</summary>
internal sealed class UnitList(string contentFolder, AuthoredContent content)
{
    private readonly DirectoryInfo _folder = new(Path.Combine(contentFolder, "units"));

    public string[] IDs => _folder.Exists
        ? [.. _folder.EnumerateDirectories().Select(static unit => unit.Name).Order(StringComparer.Ordinal)]
        : [];

    /// <summary>Those that can be played by themselves; only courses lead to the others. One with a damaged card is in no menu.</summary>
    public string[] Open => [.. IDs.Where(id => !IsHidden(id))];

    public string Joined => string.Join(',', IDs);

    private bool IsHidden(string id)
    {
        string card = Path.Combine(_folder.FullName, id, "unit.json");
        return File.Exists(card) && (content.ReadObject(card) is not { } unit || $"{unit["type"]}" == "Hidden");
    }
}
