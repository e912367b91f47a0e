/*
 * Checks how the learner's own avatar and outfit are chosen, stored in the user profile and put on
 * again. Each test gets a launched TestApp from the constructor, starts a change on AvatarManager
 * and hands the task to Finish, which runs the app until it ends. The assertions then compare the
 * profile with the avatar in the scene, since the two must agree. Both managers are reached
 * through static properties that look up the instance on each use, so they still work after a
 * restart. The last two theories test outfit rules without putting anybody in the scene.
 */
using Mirevo.Avatars;
using Mirevo.Avatars.Clothes;
using Mirevo.Engine.Drawing;
using Mirevo.People;

namespace Mirevo.App.Tests.Avatars;

public sealed class AvatarTests : IDisposable
{
    private readonly TestApp _app = new();

    public AvatarTests() => _app.LaunchForRegular();

    private static AvatarManager People => AvatarManager.Instance!;

    private static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// The blouse is written to the profile before the change, so finding casual_shirt afterwards
    /// shows that choosing kofi replaced the outfit too. The restart proves that both values come
    /// from storage and not from memory.
    /// </summary>
    [Fact]
    public void SomebodyNewWearsTheirOwnClothesAndIsKept()
    {
        Assert.Equal(new("", "", ""), AvatarManager.GetUserAvatarInfo());
        Profile.CurrentOutfit = "business_blouse";
        Assert.True(Finish(People.ChangeUserAvatar("kofi")));

        _app.Restart();
        _app.LaunchForRegular();
        Assert.Equal(("kofi", "casual_shirt"), (Profile.CurrentAvatar, Profile.CurrentOutfit));
        Assert.True(Finish(People.ReEmbodyUserAvatarFromProfile()));
        Assert.Equal("kofi", People.UserAvatar!.Info.ID);
        Assert.Equal(new("Male", "YoungAdult", "Black"), AvatarManager.GetUserAvatarInfo());
    }

    [Fact]
    public void HiddenLearnersHideTheirClothesToo()
    {
        Finish(People.ChangeUserAvatar("kofi"));
        var user = People.UserAvatar!;
        user.Object.ActiveSelf = true;
        Assert.Equal(3, user.Object.FindAllInChildren<SkinnedMeshRenderer>().Count);
        user.SetHidden(true);
        Assert.Empty(user.Object.FindAllInChildren<SkinnedMeshRenderer>());

        // First-person view is set before the hat arrives, so the new headwear has to take over
        // the layer of the body it joins.
        user.SetBodyForFirstPersonPoV(true, hideBody: false);
        Finish(People.ChangeUserOutfit("casual_hat", persistAsDefault: false));
        Assert.Equal(Layers.AvatarFP, user.Object.GetChild("Headwear").Layer);
    }

    [Fact]
    public void WhoCannotBecomeSomebodyElseHearsOfItAndStays()
    {
        Finish(People.ChangeUserAvatar("hana"));
        // A failed change returns false and reports an error instead of throwing, and it leaves
        // both the profile and the body as they were.
        Assert.False(Finish(People.ChangeUserAvatar("nobody")));
        Assert.Single(_app.Errors, static error => error.Message.Contains("E027"));
        Assert.Equal(("hana", "hana"), (Profile.CurrentAvatar, People.UserAvatar!.Info.ID));
    }

    [Fact]
    public void WhoeverComesNextDoesNotGetTheSameBody()
    {
        Finish(People.ChangeUserAvatar("hana"));
        UserProfileManager.Instance!.Reset();
        Assert.Null(People.UserAvatar);
        Assert.False(Finish(People.ReEmbodyUserAvatarFromProfile()));
    }

    [Fact]
    public void WhoeverComesNextWithTheSameBodyWearsTheirOwnClothes()
    {
        Finish(People.ChangeUserAvatar("hana"));
        Finish(People.ChangeUserOutfit("business_suit", persistAsDefault: true));
        // Writing to the profile alone does not change what is worn. The avatar ID is still hana,
        // so re-embodying must compare or reapply the outfit and not stop at the matching body.
        Profile.CurrentOutfit = "casual_tee";
        Assert.True(Finish(People.ReEmbodyUserAvatarFromProfile()));
        Assert.Equal("casual_tee", People.UserAvatar!.Object.Get<SwapAvatarOutfitv05>().CurrentOutfitID);
    }

    [Theory]
    [InlineData("business_suit", true, "business_suit")]
    [InlineData("business_suit", false, "casual_shirt")]
    [InlineData("no such thing", true, "casual_shirt")]
    public void ClothesAreKeptOnlyIfTheyFitAndShould(string outfit, bool isKept, string expected)
    {
        Finish(People.ChangeUserAvatar("hana"));
        Finish(People.ChangeUserOutfit(outfit, isKept));
        Assert.Equal(expected, Profile.CurrentOutfit);
    }

    /// <summary>
    /// Categories are case-sensitive: "All" accepts casual_tee but "all" does not. An outfit
    /// without sets matches only "All", and an empty category accepts even an unknown ID.
    /// </summary>
    [Theory]
    [InlineData("casual_tee", "Casual", true)]
    [InlineData("casual_tee", "Business", false)]
    [InlineData("casual_tee", "all", false)]
    [InlineData("casual_tee", "All", true)]
    [InlineData("hidden", "All", true)]
    [InlineData("hidden", "Casual", false)]
    [InlineData("unknown", "", true)]
    [InlineData(null, "Casual", false)]
    public void AnOccasionAsksForClothes(string? outfit, string category, bool expected)
    {
        var bank = new OutfitBank_v05 { Outfits = [new() { ID = "casual_tee", VisibleInSets = ["Casual"] }, new() { ID = "hidden" }] };
        Assert.Equal(expected, bank.DoesOutfitMatchCategory(outfit, category));
        // Here "All" is stricter than in the match above: an outfit that is visible in no set is
        // left out of the list.
        Assert.Equal(["casual_tee"], bank.GetByRigAndCategory(AvatarRigType.Female, "All").Select(one => one.ID));
    }

    /// <summary>
    /// With only a Formal default, a request for Casual falls back to the gown, while Medical gets
    /// null and no substitute.
    /// </summary>
    [Theory]
    [InlineData("Formal", "gown")]
    [InlineData("Casual", "gown")]
    [InlineData("Medical", null)]
    public void SomethingIsAlwaysCasualEnough(string set, string? expected)
    {
        var person = AvatarBank.Current.GetAvatarInfoByID("INES")! with { DefaultOutfits = [new("Formal", "gown")] };
        Assert.Equal(expected, person.GetDefaultOutfitID(set));
    }

    private T Finish<T>(Task<T> task)
    {
        // The task needs frames to progress, so it must be complete before GetResult is called;
        // blocking earlier would stop the thread that runs them. GetResult also rethrows a failure
        // unwrapped.
        _app.RunUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }
}
