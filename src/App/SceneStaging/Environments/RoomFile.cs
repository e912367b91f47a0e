using System.Text.Json.Nodes;
using Mirevo.Avatars;
using Mirevo.Engine.Drawing.Models;

namespace Mirevo.SceneStaging.Environments;

/// <summary>What the file of a room or prop marks by name, for who does not need to see it.</summary>
internal sealed class RoomFile
{
    private readonly List<Seat> _seats = [];

    public HashSet<string> GazeTargets { get; } = [];

    /// <summary>Where props can be put.</summary>
    public HashSet<string> Places { get; } = [];

    public static RoomFile Read(string path)
    {
        var file = new RoomFile();
        foreach (var node in ModelFile.ReadNodes(path))
        {
            if (node["extras"] is not { } marks)
                continue;
            string name = $"{node["name"]}";
            if ((string?)marks["seat"] is { } kind)
                file._seats.Add(new Seat(name, RoomMarks.AreaOf(marks), PlaceOf(node), kind == "standing", kind == "lying"));
            if (RoomMarks.IsGazeTarget(marks))
                file.GazeTargets.Add(name);
            if (marks["prop"] is not null || marks["camera"] is not null)
                file.Places.Add(name);
        }
        return file;
    }

    /// <summary>By the names that stagings call them: in one area, if the room has such, by their ids there.</summary>
    public IReadOnlyDictionary<string, Seat> SeatsIn(string? area)
    {
        var inArea = _seats.FindAll(seat => !string.IsNullOrEmpty(area) && seat.Area.IsIn(area));
        return inArea.Count > 0
            ? inArea.ToDictionary(static seat => seat.Area.SeatID, StringComparer.OrdinalIgnoreCase)
            : _seats.DistinctBy(static seat => seat.Name, StringComparer.OrdinalIgnoreCase).ToDictionary(static seat => seat.Name, StringComparer.OrdinalIgnoreCase);
    }

    // Seats stand at the top of a room's file, so their own place is that in the room.
    private static Vector3 PlaceOf(JsonNode node) => node["translation"] is JsonArray place
        ? new Vector3((float)place[0]!, (float)place[1]!, (float)place[2]!)
        : default;

    internal sealed record Seat(string Name, SeatingArea Area, Vector3 Position, bool StandingSeat, bool BedSeat) : ISeat
    {
        public bool IsForLearner => AvatarSeat.IsNameForLearner(Name);
    }
}
