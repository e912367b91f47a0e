using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Environments;

/// <content>The places of the room, and who has got which.</content>
public sealed partial class EnvironmentManager
{
    public const string USER_SEAT_NAME = "UserSeat";

    /// <summary>In the order of the room's file.</summary>
    private readonly Dictionary<string, AvatarSeat> _seats = [];

    /// <summary>The characters of <see cref="CurrentStaging"/>, where they sat down for it.</summary>
    public IReadOnlyList<(string Character, AvatarSeat Seat)> Seating { get; set; } = [];

    /// <summary>Upper and lower case count the same, and blanks around the name do not.</summary>
    /// <param name="sceneAreaId">Where a room has several areas; seats go by their ids there.</param>
    public AvatarSeat? GetSeat(string seatName, string? sceneAreaId = null) => HasArea(sceneAreaId)
        ? _seats.Values.FirstOrDefault(seat => seat.Area.IsSame(sceneAreaId!, seatName.Trim()))
        : _seats.GetValueOrDefault(seatName.Trim().ToLowerInvariant());

    public AvatarSeat? GetUserSeat() => GetSeat(USER_SEAT_NAME);

    /// <summary>Where the staging has put the learner.</summary>
    public AvatarSeat? GetSeatOfLearner() =>
        CurrentStaging is { } now ? GetSeat(now.UserSeat, now.EnvironmentInfo?.AreaID) : GetUserSeat();

    /// <summary>A place in this room for each character of a staging; null for whom there is none.</summary>
    public AvatarSeat?[] PlanSeats(Staging staging)
    {
        string? area = staging.EnvironmentInfo?.AreaID;
        var wishes = staging.Characters.Select((_, i) => GetSeat(staging.Seats.ElementAtOrDefault(i) ?? "", area)).ToList();
        var places = _seats.Values.Where(seat => !HasArea(area) || seat.Area.IsIn(area!));
        return SeatingPlan.Make(wishes, places, GetSeat(staging.UserSeat, area));
    }

    /// <summary>Whoever names an area that the room does not have means the room.</summary>
    private bool HasArea(string? id) => !string.IsNullOrEmpty(id) && _seats.Values.Any(seat => seat.Area.IsIn(id));

    private void FindSeats()
    {
        _seats.Clear();
        foreach (var seat in FindInRoom<AvatarSeat>())
        {
            if (!_seats.TryAdd(seat.Object.Name.ToLowerInvariant(), seat))
                Log.Warning("Rooms", $"There are two seats \"{seat.Object.Name}\" in {LoadedEnvironmentRef}; the first one counts.");
        }
    }
}
