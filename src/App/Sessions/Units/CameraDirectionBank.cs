using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Sessions.Units;

/// <summary>The views that a unit shows its rooms in.</summary>
public sealed record CameraDirectionBank : DataRecord
{
    /// <summary>Places of the unit's own, beside those that the rooms have.</summary>
    public List<SceneCameraLocations> CameraLocationsTemplate { get; init; } = [];

    /// <summary>Views of many units, for what is not found here.</summary>
    public CameraDirectionBank? GenericCameraDirections { get; init; }

    public List<BaseCameraDirection> Directions { get; init; } = [];

    /// <summary>Upper and lower case differ. A miss is logged.</summary>
    public BaseCameraDirection? GetCameraDirectionByID(string id)
    {
        var found = Find(id);
        if (found is null)
            Log.Warning("Camera", $"Could not find camera direction {id} from {Origin}.");
        return found;
    }

    /// <summary>Logs nothing, for whoever knows what to do without it.</summary>
    public BaseCameraDirection? Find(string id) => FindOwn(id) ?? GenericCameraDirections?.Find(id);

    /// <summary>Unless it is there.</summary>
    /// <returns>Its id.</returns>
    public string Add(BaseCameraDirection direction)
    {
        if (FindOwn(direction.ID) is null)
            Directions.Add(direction);
        return direction.ID;
    }

    private BaseCameraDirection? FindOwn(string id) => Directions.Find(direction => direction.ID == id);
}

/// <summary>Places in one room.</summary>
public sealed record SceneCameraLocations(AssetReference Scene, List<CameraPlace> Locations);

/// <param name="Name">By which views ask for it.</param>
/// <param name="Position">Metres in the room.</param>
/// <param name="LookAt">What is in the middle of the picture.</param>
/// <param name="FieldOfView">Degrees from the lower to the upper edge.</param>
public sealed record CameraPlace(string Name, Vector3 Position, Vector3 LookAt, float FieldOfView = 60);
