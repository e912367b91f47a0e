using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>Holds the places that a unit brings for its views.</summary>
public sealed class CameraLocationsManager : Singleton<CameraLocationsManager>
{
    private const string EverybodysName = "Everybody";

    /// <summary>Metres: from there one does not see one's own shoulders.</summary>
    private const float BeforeEyes = 0.09f;

    /// <summary>Degrees between the outermost face and the edge of the picture.</summary>
    private const float Margin = 8;

    /// <summary>Degrees.</summary>
    private const float Narrowest = 45;

    /// <summary>How far faces are above the middle, as a share of the picture.</summary>
    private const float FaceHeight = 0.15f;

    private static CameraDirectionBank? Bank => ScenarioManager.Instance?.CurrentScenario?.CameraDirectionBank;

    /// <summary>First those of the room, then those of the unit.</summary>
    public static List<CameraLocation> GetCameraLocationsForCurrentScene()
    {
        var found = EnvironmentManager.Instance?.FindInRoom<CameraLocation>() ?? [];
        found.AddRange(Instance?.Object.FindAllInChildren<CameraLocation>() ?? []);
        return found;
    }

    /// <summary>Adds a place before the learner's eyes that shows all these faces above the middle of the picture, until the next staging.</summary>
    /// <returns>Its name.</returns>
    public string AddViewOf(IReadOnlyList<Vector3> faces)
    {
        var seat = EnvironmentManager.Instance!.GetUserSeat();
        var eyes = seat is null ? Vector3.Zero : PlayerRig.FindEyesIn(seat) + (seat.Transform.Forward * BeforeEyes);
        var ways = faces.Select(face => Vector3.Normalize(face - eyes)).ToList();
        var ahead = Angles.Look(ways.Aggregate(static (sum, way) => sum + way) with { Y = 0 }, Vector3.UnitY);
        var turns = ways.Select(way => Angles.ToEuler(Quaternion.Conjugate(ahead) * Angles.Look(way, Vector3.UnitY))).ToList();
        var (left, right) = (turns.Min(Yaw), turns.Max(Yaw));
        float aspect = PlayerRigManager.Instance?.ActiveRig?.Camera?.Aspect ?? 1;
        float halfWidth = MathF.Tan((((right - left) / 2) + Margin) * Angles.ToRadians);
        float fieldOfView = Math.Max(2 * MathF.Atan(halfWidth / aspect) * Angles.ToDegrees, Narrowest);
        float down = turns.Average(static turn => Angles.Difference(0, turn.X)) + (fieldOfView * FaceHeight);

        var place = new SceneObject(EverybodysName, Object);
        place.Transform.Place(eyes, ahead * Angles.FromEuler(down, (left + right) / 2, 0));
        place.Add(new CameraLocation { FieldOfView = fieldOfView });
        return EverybodysName;

        static float Yaw(Vector3 turn) => Angles.Difference(0, turn.Y);
    }

    /// <summary>Replaces the places of the unit by those for the room that has just been entered.</summary>
    public void InstantiateCameraLocations()
    {
        if (AppSettings.Features.VR || StepSequencer.Instance is not { InsideContent: true })
            return;
        Scenegraph.DestroyImmediateChildren(Object);
        var room = EnvironmentManager.Instance?.LoadedEnvironmentRef;
        foreach (var place in Bank?.CameraLocationsTemplate.Find(places => places.Scene == room)?.Locations ?? [])
        {
            var item = new SceneObject(place.Name, Object);
            item.Transform.Place(place.Position, Angles.Look(place.LookAt - place.Position, Vector3.UnitY));
            item.Add(new CameraLocation { FieldOfView = place.FieldOfView });
        }
    }
}
