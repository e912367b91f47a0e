using Mirevo.Backend.Reporting;
using Mirevo.Core.Errors;
using Mirevo.Engine;
using Mirevo.Sessions.Packs;
using Mirevo.UI;

namespace Mirevo.Avatars;

/// <summary>Gives the learner a body, and other clothes.</summary>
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

    private static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    private static AddressablesManager Packs => AddressablesManager.Current;

    /// <summary>What language models may know of the learner.</summary>
    public static SimpleAvatarInfo GetUserAvatarInfo() => AvatarBank.Current.FindAvatarInfoByID(Profile.CurrentAvatar) is { } info
        ? new($"{info.Gender}", $"{info.AgeGroup}", $"{info.GetPrimaryBackground()}")
        : new("", "", "");

    /// <summary>Makes the learner somebody else, and keeps that.</summary>
    /// <returns>False after a failure, of which the learner has heard; they are who they were.</returns>
    public async Task<bool> ChangeUserAvatar(string selectedAvatar)
    {
        var status = await Load(selectedAvatar);
        if (!status.Passed)
        {
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.AVATAR_LOAD_FAILED, status.Message, hardpause: false);
            return false;
        }
        var info = UserAvatar!.Info;
        MVLogger.Log($"User picked avatar {info.ID}");
        bool isNew = Profile.CurrentAvatar != info.ID;
        if (isNew)
            (Profile.CurrentAvatar, Profile.CurrentOutfit) = (info.ID, null);
        await Dress();
        if (isNew)
            UserProfileManager.Instance!.Save(syncToServer: true);
        Report(info);
        return true;
    }

    /// <param name="persistAsDefault">The learner goes on wearing it in other units.</param>
    /// <returns>False if it cannot be had, of which the learner has heard; nothing has changed then.</returns>
    public async Task<bool> ChangeUserOutfit(string outfitID, bool persistAsDefault)
    {
        if (!UserAvatar.Exists() || !await UserAvatar.Object.Get<SwapAvatarOutfitv05>().ApplyOutfitAsync(outfitID))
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
        if (UserAvatar.Exists() && UserAvatar.Info.ID == Profile.CurrentAvatar)
            return true;
        if (string.IsNullOrEmpty(Profile.CurrentAvatar) || !(await Load(Profile.CurrentAvatar)).Passed)
        {
            UnembodyToNoAvatar();
            return false;
        }
        await Dress();
        return true;
    }

    public void UnembodyToNoAvatar()
    {
        UserAvatar?.Object.Destroy();
        UserAvatar = null;
        Packs.UnloadUserAvatar();
    }

    /// <summary>Puts the learner's body into a seat and lets them look out of it.</summary>
    /// <param name="seatName">Empty for that of the learner.</param>
    /// <param name="saveProfileOnOutfitFill">Keeps the clothes that somebody gets who has chosen none.</param>
    public Task<Avatar?> LoadAndSetupUserAvatar(string avatarName, string seatName = "", bool saveProfileOnOutfitFill = false) =>
        Task.FromResult<Avatar?>(null);

    public static void RaiseEmbodimentChange(Avatar? avatar, bool embodied) =>
        Embodiment.Of(World.Current).Raise(avatar, embodied);

    internal void AnnounceVisibility(bool isShown) => OnAvatarVisibilityToggled?.Invoke(isShown);

    private static void Report(AvatarInfo info)
    {
        var body = new EmbodiedEvent($"{info.Gender}", $"{info.GetPrimaryBackground()}", $"{info.AgeGroup}");
        ReportingManager.Post(Verbs.Embodied, info.ID, body);
        DashboardReporter.SetUserMetadata("AVATAR_NAME", info.ID);
    }

    /// <summary>Without a choice of their own, learners wear something casual.</summary>
    private async Task Dress()
    {
        var (clothes, info) = (UserAvatar!.Object.Get<SwapAvatarOutfitv05>(), UserAvatar.Info);
        if (string.IsNullOrEmpty(Profile.CurrentOutfit))
            Profile.CurrentOutfit = info.GetDefaultOutfitID(OutfitBank_v05.CasualSet);
        if (Profile.CurrentOutfit is { } outfit)
            await clothes.ApplyOutfitAsync(outfit);
    }

    private async Task<AddressableStatus> Load(string avatarID)
    {
        var status = await Packs.LoadAvatarAsync(avatarID, user: true);
        if (!status.Passed)
            return status;
        UserAvatar?.Object.Destroy();
        var body = Packs.UserAvatar!.Instantiate(Object);
        (body.Name, body.ActiveSelf) = ("User", false);
        UserAvatar = body.Add(new Avatar(AvatarBank.Current.FindAvatarInfoByID(avatarID)!));
        body.Add<SwapAvatarOutfitv05>();
        return status;
    }

    private sealed class Embodiment
    {
        public event Action<Avatar?, bool>? Changed;

        public static Embodiment Of(World world) => world.Services.Find<Embodiment>() ?? world.Services.Add(new Embodiment());

        public void Raise(Avatar? avatar, bool embodied) => Changed?.Invoke(avatar, embodied);
    }
}
