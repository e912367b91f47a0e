using Mirevo.SceneStaging.Environments;
using Mirevo.Sessions;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>Holds the places that a unit brings for its views.</summary>
public sealed class CameraLocationsManager : Singleton<CameraLocationsManager>
{
    private static CameraDirectionBank? Bank => ScenarioManager.Instance?.CurrentScenario?.CameraDirectionBank;

    /// <summary>First those of the room, then those of the unit.</summary>
    public static List<CameraLocation> GetCameraLocationsForCurrentScene()
    {
        var found = EnvironmentManager.Instance?.FindInRoom<CameraLocation>() ?? [];
        found.AddRange(Instance?.Object.FindAllInChildren<CameraLocation>() ?? []);
        return found;
    }

    /// <summary>Adds a place that the unit has not thought of. It lasts until the next staging.</summary>
    public void Add(string name, Vector3 position, Quaternion rotation, float fieldOfView)
    {
        var item = new SceneObject(name, Object);
        item.Transform.Place(position, rotation);
        item.Add(new CameraLocation { FieldOfView = fieldOfView });
    }

    /// <summary>Replaces the places of the unit by those for the room that has just been entered.</summary>
    public void InstantiateCameraLocations()
    {
        if (AppSettings.Features.VR || StepSequencer.Instance is not { InsideContent: true })
            return;
        Scenegraph.DestroyImmediateChildren(Object);
        var room = EnvironmentManager.Instance?.LoadedEnvironmentRef;
        foreach (var place in Bank?.CameraLocationsTemplate.Find(places => places.Scene == room)?.Locations ?? [])
            Add(place.Name, place.Position, Angles.Look(place.LookAt - place.Position, Vector3.UnitY), place.FieldOfView);
    }
}
