using Mirevo.Avatars;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>Finds a view for people whom a customisation has sent to a room: everybody has to be in the picture.</summary>
public static class FirstView
{
    private const string Prefix = "dynamic_staging";

    /// <summary>The place for a view that the unit has not thought of.</summary>
    private const string Own = "Everybody";

    /// <summary>Metres from the learner's eyes, so that they do not see their own shoulders.</summary>
    private const float BeforeEyes = 0.09f;

    private static float Aspect => PlayerRigManager.Instance?.ActiveRig?.Camera?.ViewAspect ?? 1;

    /// <returns>Null if there is nobody to be seen.</returns>
    public static CameraInstruction? Of(EnvironmentInfo? room, IReadOnlyList<(string Character, AvatarSeat Seat)> seating)
    {
        if (room is null || seating.Count == 0 || AppSettings.Features.VR
            || ScenarioManager.Instance?.CurrentScenario?.CameraDirectionBank is not { } bank)
            return null;
        var eyes = seating.Select(static one => AvatarManager.Instance!.GetAvatar(one.Character)!.AverageHeadPosition).ToList();
        string id = NamesOf(room, seating).FirstOrDefault(name => Shows(bank.Find(name), eyes)) ?? MakeView(bank, eyes);
        return new CameraInstruction { CameraDirectionID = id };
    }

    /// <summary>The views that a unit may have for this; the first one fits best. Whoever is there alone may be seen from nearer.</summary>
    private static IEnumerable<string> NamesOf(EnvironmentInfo room, IReadOnlyList<(string Character, AvatarSeat Seat)> seating)
    {
        string general = $"{Prefix}_{room.SceneID}";
        if (!string.IsNullOrEmpty(room.AreaID))
            yield return $"{general}_{room.AreaID}";
        if (seating.Count == 1)
            yield return $"{general}_{seating[0].Seat.Object.Name}";
        yield return general;
    }

    private static bool Shows(BaseCameraDirection? view, List<Vector3> eyes)
    {
        if (view is not FixedLocationCameraDirection fix)
            return view is not null; // Whoever made another kind of view knows what it shows.
        return CameraLocationsManager.GetCameraLocationsForCurrentScene().FindLast(place => place.GetPath() == fix.LocationID) is { } place
            && GroupView.Shows(place.Transform.Position, place.Transform.Rotation, place.FieldOfView, eyes, Aspect);
    }

    /// <summary>From where the learner sits.</summary>
    private static string MakeView(CameraDirectionBank bank, List<Vector3> eyes)
    {
        var seat = EnvironmentManager.Instance!.GetUserSeat();
        var camera = seat is null ? Vector3.Zero : PlayerRig.FindEyesIn(seat) + (seat.Transform.Forward * BeforeEyes);
        var (rotation, fieldOfView) = GroupView.Frame(camera, eyes, Aspect);
        CameraLocationsManager.Instance!.Add(Own, camera, rotation, fieldOfView);
        return bank.AddNew_FixedLocation(Own, hideAvatar: false);
    }
}
