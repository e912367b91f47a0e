/*
 * Fills the loaded room with people and sets them going. SetStaging calls these steps in a fixed
 * order: the cast is loaded first, then the learner and the cast are seated, clothed and joined by
 * an audience, and only after a pause do directions, camera and triggers begin. Characters,
 * planned seats and CharacterInfo are matched by position, while avatars are looked up by name.
 * The seating noted while the cast sits down is used later to choose a first view.
 */
using Mirevo.Avatars;
using Mirevo.Avatars.Clothes;
using Mirevo.Engine;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Directions;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Steps;

/// <content>Who comes, where they sit, and what they do first.</content>
public sealed partial class ChangeStagingSequence
{
    private const string UserName = "User";

    /// <summary>The people of a customised unit, who stand in no scenario.</summary>
    public static CastGroup CreateCastGroupFromCharacterInfo(string languageCode, IEnumerable<CharacterInfo> characterInfos) => new()
    {
        LanguageCode = languageCode,
        Cast = [.. characterInfos.Select(static info => new CastMember(info.AvatarName ?? "", info.AvatarID ?? ""))],
    };

    /// <summary>
    /// The learner is left with plain hands until ReEmbodyUserAvatarFromProfile, the next step in
    /// SetStaging, has run.
    /// </summary>
    private static void ResetUserAvatar()
    {
        People.UnloadAvatar(UserName);
        PlayerRigManager.Instance!.ShowDefaultHands(true);
    }

    private static void LoadCast(Staging staging)
    {
        // Without a scenario nothing is loaded or removed, and the avatars present stay.
        if (ScenarioManager.Instance?.CurrentScenario is not { } scenario)
            return;
        string language = AppSettings.CurrentLanguageCode;
        // Without anybody to play them, they only say what the unit's own people wear.
        var cast = staging.CharacterInfo.Any(static info => !string.IsNullOrEmpty(info.AvatarID))
            ? CreateCastGroupFromCharacterInfo(language, staging.CharacterInfo)
            : scenario.GetCastGroupForLanguage(language);
        // If no cast is found for the language, an empty list goes in, still with the request to
        // remove unused avatars.
        People.LoadCast(cast?.Cast ?? [], removeUnusedAvatars: true);
    }

    private static void SeatLearner(Staging staging)
    {
        // UserSeat is looked up within the area of the environment, if one is given. Without a
        // seat the learner stays where they are, and the change goes on.
        if (Rooms.GetSeat(staging.UserSeat, staging.EnvironmentInfo?.AreaID) is not { } seat)
        {
            Log.Error("Staging", "No user seat defined in this environment");
            return;
        }
        if (People.UserAvatar is { } user)
        {
            user.Object.ActiveSelf = true;
            // The stance is set before the avatar is placed, as for the cast in Seat.
            user.SetBodyStance(StanceIn(seat));
            user.PlaceInSeat(seat);
            Rig.SwitchToAvatarsPoV(user, PlayerRig.PoVMode.Embodied);
            return;
        }
        // Without an avatar there is no body to seat, so the rig itself moves to where the eyes
        // would be in that seat and takes over its rotation.
        Rig.Transport(PlayerRig.FindEyesIn(seat), seat.Transform.Rotation, instant: true, recenterOnTransport: true);
        PlayerRigManager.Instance!.ShowDefaultHands(true);
    }

    private static void SetupCastAvatars(Staging staging, AvatarSeat?[] seats)
    {
        People.SetVisibleCast(staging.Characters);
        var seating = new List<(string, AvatarSeat)>();
        // Name and seat are paired by position, so seats must keep the order in which PlanSeats
        // gave them for Characters. SetStaging has already halted on a null seat; what the check
        // still skips is a character whose avatar is not there.
        foreach (var (name, seat) in staging.Characters.Zip(seats))
        {
            if (seat is null || People.GetAvatar(name) is not { } avatar)
                continue;
            Seat(avatar, seat);
            seating.Add((name, seat));
        }
        // Holds only those who were really seated, and must be set before SetupStartingDirection,
        // which reads it for the first view.
        Rooms.Seating = seating;
    }

    /// <summary>Nobody changes clothes in sight.</summary>
    private static Task DressCast(Staging staging) => Task.WhenAll(staging.Characters.Select((name, i) =>
        People.GetAvatar(name, errorOnNotFound: false) is { } avatar
            ? AvatarClothingCoordinator.Dress(avatar, isUserAvatar: false, staging.CharacterInfo.ElementAtOrDefault(i)?.OutfitID)
            : Task.CompletedTask));

    /// <summary>A new one takes the seats that the cast has left free. Without a wish for one, the old one stays.</summary>
    private static async Task SetupAudience(Staging staging)
    {
        // Without a wish for a crowd this leaves before anything is unloaded.
        if (!staging.SpawnCrowdAvatars || People.CurrentLODAvatarSetup is not { } audience)
            return;
        audience.UnloadAllAvatars();
        await audience.EnsurePinnedAvatarsLoadedAsync();
        // Asked again after the wait, during which the audience may have been destroyed.
        // UseDefaultLODSetup overrides the staging's own data; fresh default data also stands in
        // where the staging has none.
        if (audience.Exists())
            audience.FillSeats((staging.UseDefaultLODSetup ? null : staging.LODAvatarSystemSetupData) ?? new LODAvatarSystemSetupData());
    }

    private static void Seat(Avatar avatar, AvatarSeat seat)
    {
        avatar.SetBodyStance(StanceIn(seat));
        avatar.PlaceInSeat(seat);
    }

    private static Stances StanceIn(AvatarSeat seat) => seat.StandingSeat ? Stances.Stand_Neutral : Stances.Neutral;

    private static void SetupStartingDirection(Staging staging)
    {
        // The choice decides for people and camera alike: either both come from the script or both
        // from the staging itself.
        bool isScripted = staging.StartDirectionsChoice == Staging.StartingDirectionChoice.Script;
        var directions = isScripted ? staging.StartDirectionsScript?.StartAvatarDirection : staging.StartAvatarDirection;
        foreach (string name in staging.Characters)
        {
            if (People.GetAvatar(name) is { } avatar)
                Begin(avatar, name, directions);
        }
        // The fallback to FirstView belongs to the second branch only, as ?? binds tighter than
        // the conditional. A script without a camera instruction therefore hands null to the
        // director.
        CameraDirector.Instance?.Begin(isScripted
            ? staging.StartDirectionsScript?.GetFirstCameraInstruction(ignoreDefault: false)
            : staging.StartCameraInstruction ?? FirstView.Of(staging.EnvironmentInfo, Rooms.Seating));
        PlayerRigManager.Instance?.ActiveRig?.CameraController?.SetUserControlMode(CameraControlMode.Drag); // From there, learners look around.
    }

    private static void Begin(Avatar avatar, string name, List<AvatarDirection>? directions)
    {
        // No list at all makes everybody look at the user. With a list, the first entry for the
        // name counts, whatever its case: "anna" finds "Anna". Somebody whom the list leaves out
        // gets null and is given no direction.
        var direction = directions is null
            ? new AvatarDirection { LookAt = "user" }
            : directions.Find(direction => direction.Subject.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (direction is null)
            return;
        AvatarDirection.Play(avatar, direction, 0, skipAnimations: false);
        // A direction may only set a look or a mood; the avatar then still gets a waiting
        // animation.
        if (direction.Animation.Length == 0)
            avatar.Animate(AvatarAnimation.Wait);
    }

    private static void SetupTriggers(Staging staging)
    {
        bool isScripted = staging.StartDirectionsChoice == Staging.StartingDirectionChoice.Script;
        // A missing list counts as empty, so no trigger is set up.
        foreach (var trigger in (isScripted ? staging.StartDirectionsScript?.StartTriggers : staging.StartTriggers) ?? [])
            TriggerManager.InitTrigger(trigger);
    }
}
