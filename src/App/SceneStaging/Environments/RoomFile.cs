using Mirevo.Avatars;
using Mirevo.Engine.Drawing.Models;

namespace Mirevo.SceneStaging.Environments;

/// <summary>What the file of a room or prop marks by name, for who does not need to see it.</summary>
internal sealed class RoomFile
{
    private readonly List<(string Name, SeatingArea Area)> _seats = [];

    public HashSet<string> GazeTargets { get; } = [];

    /// <summary>Where props can be put.</summary>
    public HashSet<string> Places { get; } = [];

    public static RoomFile Read(string path)
    {
        var file = new RoomFile();
        foreach (var (name, marks) in ModelFile.ReadNodes(path))
        {
            if (marks is null)
                continue;
            if (marks["seat"] is not null)
                file._seats.Add((name, RoomMarks.AreaOf(marks)));
            if (RoomMarks.IsGazeTarget(marks))
                file.GazeTargets.Add(name);
            if (marks["prop"] is not null || marks["camera"] is not null)
                file.Places.Add(name);
        }
        return file;
    }

    /// <summary>The names by which stagings ask for seats, in one area if the room has such.</summary>
    public IReadOnlyList<string> SeatsIn(string? area)
    {
        var inArea = _seats.Where(seat => !string.IsNullOrEmpty(area) && seat.Area.IsIn(area)).Select(static seat => seat.Area.SeatID).ToList();
        return inArea.Count > 0 ? inArea : [.. _seats.Select(static seat => seat.Name)];
    }
}
