using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine.Packs;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Environments;

/// <summary>Owns the room that a unit plays in, with its seats and props.</summary>
public sealed partial class EnvironmentManager : Singleton<EnvironmentManager>
{
    public const string USER_SEAT_NAME = "UserSeat";

    private readonly Dictionary<string, AvatarSeat> _seats = [];

    /// <summary>Raised when another room, or the same one again, has become the place of action.</summary>
    public event Action? OnLocationChange;

    /// <summary>The room that is loaded; invalid before the first.</summary>
    public AssetReference LoadedEnvironmentRef { get; private set; }

    /// <summary>Who is where; null before the first staging.</summary>
    public Staging? CurrentStaging { get; set; }

    /// <summary>The learner chose a checkpoint: the next staging takes place, whatever is there already.</summary>
    public bool FromCheckpoint { get; set; }

    /// <summary>Replaces the room. The neutral one shows meanwhile.</summary>
    public IEnumerator LoadEnvironment(AssetReference room)
    {
        LoadedEnvironmentRef = room;
        yield return null;
        OnLocationChange?.Invoke();
    }

    /// <summary>Upper and lower case count the same.</summary>
    /// <param name="sceneAreaId">Where a room has several areas; seats go by their ids there.</param>
    public AvatarSeat? GetSeat(string seatName, string? sceneAreaId = null) => string.IsNullOrEmpty(sceneAreaId)
        ? _seats.GetValueOrDefault(seatName.ToLowerInvariant())
        : _seats.Values.FirstOrDefault(seat => seat.Area.IsSame(sceneAreaId, seatName));

    public AvatarSeat? GetUserSeat() => GetSeat(USER_SEAT_NAME);

    /// <summary>Null if there is none.</summary>
    public SceneObject? FindLoadedProp(string path) => null;

    /// <summary>Destroys the first prop of somebody who is gone.</summary>
    public void RemovePropsBelongingTo(string owner)
    {
    }

    /// <summary>What somebody holds is seen when they are.</summary>
    public void ShowHidePropsBelongingTo(string owner, bool state)
    {
    }
}
