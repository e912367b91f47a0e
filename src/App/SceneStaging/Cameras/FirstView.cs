using Mirevo.Avatars;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>Finds a view for people whom a customisation has sent to a room: everybody has to be in the picture.</summary>
public static class FirstView
{
    private const string Prefix = "dynamic_staging";

    /// <summary>Metres from a place up to the face.</summary>
    private const float SittingFace = 1.2f;
    private const float StandingFace = 1.55f;

    /// <returns>Null if there is nobody to be seen.</returns>
    public static CameraInstruction? Of(EnvironmentInfo? room, IReadOnlyList<(string Character, AvatarSeat Seat)> seating)
    {
        if (room is null || seating.Count == 0 || AppSettings.Features.VR
            || ScenarioManager.Instance?.CurrentScenario?.CameraDirectionBank is not { } bank)
            return null;
        var faces = seating.Select(static one => FaceAt(one.Seat)).ToList();
        string id = NamesOf(room, seating).FirstOrDefault(name => Shows(bank.GetCameraDirectionByID(name), faces))
            ?? bank.AddNew_FixedLocation(CameraLocationsManager.Instance!.AddViewOf(faces), hideAvatar: false);
        return new CameraInstruction { CameraDirectionID = id };
    }

    /// <summary>The views that a unit may have for this; the first one fits best. Whoever sits there alone may be seen from nearer.</summary>
    private static IEnumerable<string> NamesOf(EnvironmentInfo room, IReadOnlyList<(string Character, AvatarSeat Seat)> seating)
    {
        string general = $"{Prefix}_{room.SceneID}";
        if (!string.IsNullOrEmpty(room.AreaID))
            yield return $"{general}_{room.AreaID}";
        if (seating.Count == 1)
            yield return $"{general}_{seating[0].Seat.Object.Name}";
        yield return general;
    }

    private static bool Shows(BaseCameraDirection? view, List<Vector3> faces) => view is FixedLocationCameraDirection { LocationID: var id }
        ? CameraLocationsManager.GetCameraLocationsForCurrentScene().FindLast(place => place.GetPath() == id) is { } place && faces.TrueForAll(place.Shows)
        : view is not null; // Whoever made another kind of view knows what it shows.

    private static Vector3 FaceAt(AvatarSeat seat) => seat.Transform.Position + (Vector3.UnitY * (seat.StandingSeat ? StandingFace : SittingFace));
}
