using Mirevo.Avatars.Audience;
using Mirevo.Avatars.Clothes;
using Mirevo.Core.Errors;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Avatars;

/// <summary>Owns everybody in the scene, and gives the learner a body and other clothes.</summary>
public sealed partial class AvatarManager : Singleton<AvatarManager>
{
    /// <summary>
    /// The learner has entered a body (true) or left it. Without an avatar: the hands of learners without a body have come
    /// or gone.
    /// </summary>
    public static event Action<Avatar?, bool> OnEmbodimentChange
    {
        add => Embodiment.Of(World.Current).Changed += value;
        remove => Embodiment.Of(World.Current).Changed -= value;
    }

    /// <summary>The learner's own body is shown (true) or hidden.</summary>
    public event Action<bool>? OnAvatarVisibilityToggled;

    /// <summary>The learner's own body. It stays hidden until a unit has a seat for it.</summary>
    public Avatar? UserAvatar { get; private set; }

    /// <summary>The audience of the room; null where there is no place for one.</summary>
    public LODAvatarSetup? CurrentLODAvatarSetup { get; internal set; }

    private static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    private static AddressablesManager Packs => AddressablesManager.Current;

    public static void RaiseEmbodimentChange(Avatar? avatar, bool embodied) =>
        Embodiment.Of(World.Current).Raise(avatar, embodied);

    /// <inheritdoc cref="UserProfile.DescribeAvatar"/>
    public static SimpleAvatarInfo GetUserAvatarInfo() => Profile.DescribeAvatar();

    /// <summary>Makes the learner somebody else, and keeps that.</summary>
    /// <returns>False after a failure, of which the learner has heard; they are who they were.</returns>
    public async Task<bool> ChangeUserAvatar(string selectedAvatar)
    {
        var status = await Packs.LoadAvatarAsync(selectedAvatar, user: true);
        if (!status.Passed)
        {
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.AVATAR_LOAD_FAILED, status.Message, hardpause: false);
            return false;
        }
        var info = AvatarBank.Current.FindAvatarInfoByID(selectedAvatar)!;
        MVLogger.Log($"User picked avatar {info.ID}");
        bool isNew = Profile.CurrentAvatar != info.ID;
        if (isNew)
            (Profile.CurrentAvatar, Profile.CurrentOutfit) = (info.ID, null);
        await ChangeInTheDark(() => Embody(info.ID), fadeTime: 1);
        if (isNew)
            UserProfileManager.Instance!.Save(syncToServer: true);
        var body = new EmbodiedEvent($"{info.Gender}", $"{info.GetPrimaryBackground()}", $"{info.AgeGroup}");
        ReportingManager.Post(Verbs.Embodied, info.ID, body);
        return true;
    }

    /// <param name="persistAsDefault">The learner goes on wearing it in other units.</param>
    /// <returns>False if it cannot be had, of which the learner has heard; nothing has changed then.</returns>
    public async Task<bool> ChangeUserOutfit(string outfitID, bool persistAsDefault)
    {
        bool isWorn = false;
        if (UserAvatar.Exists() && UserAvatar.Object.Get<SwapAvatarOutfitv05>() is var clothes)
            await ChangeInTheDark(async () => isWorn = await clothes.ApplyOutfitAsync(outfitID), fadeTime: 0.5f);
        if (!isWorn)
        {
            MVLogger.Log($"The learner could not put on '{outfitID}'", LogClassification.Error);
            SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions(
                "", Localisation.GetText("dialog/troubleLoadingOutfit/text"), Localisation.GetText("OK")));
            return false;
        }
        if (persistAsDefault)
        {
            Profile.CurrentOutfit = outfitID;
            UserProfileManager.Instance!.Save(syncToServer: true);
        }
        return true;
    }

    /// <summary>Brings the body in line with the profile, which may have come from the backend.</summary>
    /// <returns>False if the learner has none now.</returns>
    public async Task<bool> ReEmbodyUserAvatarFromProfile()
    {
        string? wanted = Profile.CurrentAvatar;
        if (UserAvatar.Exists() && UserAvatar.AvatarBankID == wanted)
        {
            if (UserAvatar.Object.Get<SwapAvatarOutfitv05>().CurrentOutfitID != Profile.CurrentOutfit)
                await Dress(UserAvatar); // Somebody else may have been in this body.
            return true;
        }
        bool isThere = !string.IsNullOrEmpty(wanted) && (await Packs.LoadAvatarAsync(wanted, user: true)).Passed;
        if (!this.Exists())
            return false; // The application has begun anew meanwhile.
        if (!isThere || wanted != Profile.CurrentAvatar) // Somebody else may have signed in meanwhile.
        {
            UnembodyToNoAvatar();
            return false;
        }
        await Embody(wanted!);
        return true;
    }

    /// <summary>The learner looks with eyes of their own again, and has no body.</summary>
    public void UnembodyToNoAvatar()
    {
        if (PlayerRigManager.Instance is { ActiveRig: { CurrentPoVAvatar: not null } rig } rigs)
        {
            rig.LeaveAvatar();
            rigs.ShowDefaultHands(true);
        }
        UnloadAvatar(UserName);
        Packs.UnloadUserAvatar();
    }

    /// <summary>Gives the learner a body in a seat, and lets them look out of it.</summary>
    /// <param name="seatName">Empty for the seat that every room has for the learner.</param>
    /// <param name="saveProfileOnOutfitFill">Keeps the clothes of who has chosen none.</param>
    /// <returns>Null if there is no such body.</returns>
    public async Task<Avatar?> LoadAndSetupUserAvatar(string? avatarName, string? seatName = null, bool saveProfileOnOutfitFill = false)
    {
        if (string.IsNullOrWhiteSpace(avatarName))
            return null;
        if (Packs.FindAvatar(avatarName) is null)
            await Packs.LoadAvatarAsync(avatarName, user: true);
        if (LoadAvatar(UserName, avatarName) is not { } avatar)
            return null;
        avatar.Object.ActiveSelf = true;
        AppSettings.AvatarResizing |= AppSettings.Features.VR && Profile.IsMeasured;
        avatar.Resize(Profile.StandingEyeHeight);
        await Dress(avatar, saveProfileOnOutfitFill);
        if (!avatar.Exists())
            return null; // The learner has left meanwhile.
        TakeSeat(avatar, seatName);
        DashboardReporter.SetUnitMetadata("AVATAR_NAME", avatarName);
        return avatar;
    }

    protected override void OnCreate() => UserProfileManager.Instance?.OnProfileReplaced +=
        () => ReEmbodyUserAvatarFromProfile().Forget("Bringing the learner's body in line with their profile");

    internal void AnnounceVisibility(bool isShown) => OnAvatarVisibilityToggled?.Invoke(isShown);

    private static void TakeSeat(Avatar avatar, string? seatName)
    {
        var room = EnvironmentManager.Instance;
        if ((string.IsNullOrWhiteSpace(seatName) ? room?.GetUserSeat() : room?.GetSeat(seatName)) is { } seat)
        {
            avatar.SetEmbodied(true);
            avatar.PlaceInSeat(seat);
            PlayerRigManager.Instance?.ActiveRig?.SwitchToAvatarsPoV(avatar, PlayerRig.PoVMode.Embodied);
        }
        else
        {
            MVLogger.Log("No default seat found for user");
        }
        PlayerRigManager.Instance?.ShowDefaultHands(false);
    }

    /// <summary>Without a choice of their own, learners wear something casual.</summary>
    private static async Task Dress(Avatar avatar, bool savesChoice = false)
    {
        if (string.IsNullOrEmpty(Profile.CurrentOutfit))
        {
            Profile.CurrentOutfit = avatar.Info.GetDefaultOutfitID(OutfitBank_v05.CasualSet);
            if (savesChoice && Profile.CurrentOutfit is not null)
                UserProfileManager.Instance!.Save(syncToServer: true);
        }
        await AvatarClothingCoordinator.Dress(avatar, isUserAvatar: true);
    }

    /// <summary>With a headset, learners in a room would see their view jump, and themselves undressed.</summary>
    /// <param name="fadeTime">Seconds, each way.</param>
    private async Task ChangeInTheDark(Func<Task> change, float fadeTime)
    {
        var fade = AppSettings.Features.VR && StepSequencer.Instance is { InsideContent: true } ? ScreenFade.Active : null;
        if (fade is not null)
            await StartRoutine(fade.FadeOutCR(fadeTime, affectAudio: false));
        await change();
        if (fade is not null)
            await StartRoutine(fade.FadeInCR(fadeTime, affectAudio: false));
    }

    /// <summary>Makes the body anew: within a unit it takes its seat, in the menus it waits for one.</summary>
    private async Task Embody(string avatarID)
    {
        UnloadAvatar(UserName);
        if (StepSequencer.Instance is { InsideContent: true })
        {
            await LoadAndSetupUserAvatar(avatarID);
            return;
        }
        if (LoadAvatar(UserName, avatarID) is not { } avatar)
            return;
        avatar.Object.ActiveSelf = false;
        await Dress(avatar);
    }

    private sealed class Embodiment
    {
        public event Action<Avatar?, bool>? Changed;

        public static Embodiment Of(World world) => world.Services.Find<Embodiment>() ?? world.Services.Add(new Embodiment());

        public void Raise(Avatar? avatar, bool embodied) => Changed?.Invoke(avatar, embodied);
    }
}
