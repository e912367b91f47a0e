using Mirevo.Avatars;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Environments;

/// <content>Whether anybody or anything has to move for a staging.</content>
public sealed partial class EnvironmentManager
{
    /// <summary>Logs why a staging takes place.</summary>
    public bool DebugMode { get; set; }

    /// <summary>
    /// Room, people, seats and props are as the staging wants them, and everybody still sits where they did then. What
    /// people do there is not compared.
    /// </summary>
    public bool IsSameStaging(Staging staging)
    {
        if (FindDifference(staging) is { } difference)
        {
            if (DebugMode)
                MVLogger.Info("Rooms", $"STAGING COMPARISON: {difference}");
            return false;
        }
        MVLogger.Log("STAGING COMPARISON: Staging is the same as previous - continuing");
        return true;
    }

    private string? FindDifference(Staging next)
    {
        if (FromCheckpoint)
        {
            FromCheckpoint = false;
            return "From checkpoint - continuing with staging";
        }
        if (CurrentStaging is not { } now)
            return "No current staging to compare to";
        if (now.Scene != next.Scene)
            return "Scene is different";
        if (!now.Characters.SequenceEqual(next.Characters))
            return "Characters are different";
        if (!now.Seats.SequenceEqual(next.Seats))
            return "Seats are different";
        if (now.UserSeat != next.UserSeat)
            return "User seat is different";
        if (Seating.Any(static one => AvatarManager.Instance?.GetAvatar(one.Character, errorOnNotFound: false)?.CurrentSeat != one.Seat))
            return "Somebody has moved or left since";
        return now.Props.Select(Place).SequenceEqual(next.Props.Select(Place)) ? null : "Props are different";

        static (string, string, string) Place(Prop prop) => (prop.Path, prop.Location, prop.Owner);
    }
}
