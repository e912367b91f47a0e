using Mirevo.Engine;
using Mirevo.Engine.Hosting;

namespace Mirevo.Sessions.Units;

/// <summary>The catalogue of all units that this application has.</summary>
public sealed record ScenarioManifest
{
    public IReadOnlyList<UnitInfo> Units { get; init; } = [];

    public static ScenarioManifest Load()
    {
        string folder = ContentFolder.PathOf("units");
        return Directory.Exists(folder)
            ? new() { Units = [.. Directory.GetDirectories(folder).Select(static path => new UnitInfo { ID = Path.GetFileName(path) })] }
            : new();
    }

    /// <param name="allowNullResult">False reports a missing unit.</param>
    public UnitInfo? GetUnitInfoWithID(string? unitID, bool allowNullResult)
    {
        var found = Units.FirstOrDefault(unit => unit.ID == unitID);
        if (found is null && !allowNullResult)
            Log.Warning("Units", $"There was no unit in the manifest with ID: {unitID}");
        return found;
    }
}
