using Mirevo.Core.Content;

namespace Mirevo.Sessions.Units;

internal static class UnitFiles
{
    /// <summary>Read by themselves: texts and captions.</summary>
    private static readonly string[] _others = ["terms", "speech"];

    /// <summary>All other JSON files of a unit, however deep they lie.</summary>
    public static IEnumerable<string> FilesOfUnit(this ContentReport report, string unit) => report.Files(unit)
        .Concat(report.Folders(unit).Where(static folder => !_others.Contains(Path.GetFileName(folder))).SelectMany(report.FilesOfUnit));
}
