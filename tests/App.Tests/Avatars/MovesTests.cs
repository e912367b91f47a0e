/*
 * Checks which clip is chosen when an avatar is asked for a move. The first tests match tags,
 * groups and stances on plain animation data. Later ones invite anna, call Animate and read the
 * clip or its time from her player, running frames where time has to pass. The last two cover
 * loading when there are no packs, and whether her model has the clips that the shared sets name.
 */
using Mirevo.Avatars;
using Mirevo.Engine.Packs;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.Sessions.Packs;

namespace Mirevo.App.Tests.Avatars;

public sealed class MovesTests : IDisposable
{
    private readonly Meeting _meeting = new();

    public void Dispose() => _meeting.Dispose();

    /// <summary>
    /// A loose search finds "NOD" inside "nod_small", while an exact one needs the whole tag; both
    /// ignore case. Tags are split at commas alone, so the space in "nod, idle" belongs to the
    /// second tag and "idle" does not equal it.
    /// </summary>
    [Theory]
    [InlineData("nod_small,idle", "NOD", false, true)]
    [InlineData("nod_small,idle", "nod", true, false)]
    [InlineData("nod_small,Idle", "idle", true, true)]
    [InlineData("nod, idle", "idle", true, false)]
    public void TagsAreFound(string tags, string tag, bool exactly, bool expected) =>
        Assert.Equal(expected, new AvatarAnimation { Clip = "", Tags = tags }.HasTag(tag, exactly));

    /// <summary>
    /// One shared group is enough unless all are wanted: "floor" is missing, so the third case
    /// fails. Order, case and a space after the comma make no difference, and an animation without
    /// groups is in none.
    /// </summary>
    [Theory]
    [InlineData("", "lap", false, false)]
    [InlineData("lap, thighs", "Thighs,floor", false, true)]
    [InlineData("lap, thighs", "Thighs,floor", true, false)]
    [InlineData("lap, thighs", "thighs,lap", true, true)]
    public void AudiencesChooseByGroups(string own, string wanted, bool all, bool expected) =>
        Assert.Equal(expected, new AvatarAnimation { Clip = "", Groups = own }.IsInGroups(wanted, all));

    [Fact]
    public void ClipsForAnyStanceAreFoundForEachButNotAsARandomOne()
    {
        // The shrug names no stance and so suits any, while the other clip is bound to one.
        var set = new AvatarAnimationSet { Animations = [new() { Clip = "shrug", Tags = "shrug" }, new() { Clip = "sit", Tags = "sit", Stances = [Stances.Engaged] }] };
        Assert.Equal("shrug", set.FindAnimation("shrug", Stances.Engaged, exactMatch: false)?.Clip);
        // NoChange finds a clip whatever stance it is bound to.
        Assert.Equal("sit", set.FindAnimation("sit", Stances.NoChange, exactMatch: false)?.Clip);
        Assert.Null(set.FindAnimation("sit", Stances.Neutral, exactMatch: false));
        // A random choice considers just the clips that name the stance, so the shrug cannot come
        // up. The one that is left is not idle, hence the null below.
        Assert.Equal("sit", set.FindRandomAnimationOfStance(Stances.Engaged, idleOnly: false)?.Clip);
        Assert.Null(set.FindRandomAnimationOfStance(Stances.Engaged, idleOnly: true));
    }

    [Fact]
    public void WhoeverIsAskedForSomethingUnknownIsIdleInTheirStance()
    {
        var anna = Meeting.Invite("anna", _meeting.Near);
        anna.SetBodyStance(Stances.Defensive);
        anna.Animate("somersault");
        // Only the start is compared, because the rest of an idle clip's name is left open.
        Assert.StartsWith("sit_table_defensive_idle", Meeting.ClipOf(anna), StringComparison.Ordinal);

        anna.Animate("Nod", findExactMatch: true);
        Assert.Equal("sit_table_defensive_nod", Meeting.ClipOf(anna));
        // Three seconds outlast the nod, after which she must return to the idle of the same
        // stance.
        _meeting.App.Run(3);
        Assert.StartsWith("sit_table_defensive_idle", Meeting.ClipOf(anna), StringComparison.Ordinal);
    }

    [Fact]
    public void AskingAgainForWhatPlaysDoesNotStartItAnew()
    {
        var anna = Meeting.Invite("anna", _meeting.Near);
        anna.Animate("steepling");
        _meeting.App.Run(2);
        anna.Animate("steepling");
        // A restart would put the time back to 0.
        Assert.Equal(2, anna.AnimationPlayer!.Current!.Time, 0.05);

        anna.Animate("freeze");
        _meeting.App.Run(1);
        // The clip stands at 2 while the world goes on for a second, and after "unfreeze" it
        // continues from there to 3.
        Assert.Equal(2, anna.AnimationPlayer.Current!.Time, 0.05);
        Assert.False(anna.Face!.BlinkingEnabled);
        anna.Animate("unfreeze");
        _meeting.App.Run(1);
        Assert.Equal(3, anna.AnimationPlayer.Current!.Time, 0.05);
    }

    [Fact]
    public void ADentistsChairBorrowsNoUsualClips()
    {
        var chair = new SceneObject("Chair").Add(new AvatarSeat { AvatarAnimationOverride = AvatarAnimationOverride.Dentist });
        var anna = Meeting.Invite("anna");
        anna.PlaceInSeat(chair);
        anna.Animate("steepling");
        // The request has no match for this chair, so she falls back to its own idle clip instead
        // of a seated one from the usual sets.
        Assert.StartsWith("lie_idle", Meeting.ClipOf(anna), StringComparison.Ordinal);
        Assert.Equal(ClothingStanceType.DentalReclined, anna.CurrentClothingStanceType);
    }

    [Fact]
    public void NobodyWaitsForMovesThatCannotBeLoaded()
    {
        using var source = new BackendPacks();
        var shared = new SharedAnimations(new ContentPacks(_meeting.App.Folder, source)); // No packs are here.
        var loading = shared.EnsureFallbackAnimationSetsLoadedAsync();
        // A load that failed would not meet this condition, so missing packs must end in success
        // with an empty result.
        _meeting.App.RunUntil(() => loading.IsCompletedSuccessfully);
        Assert.Null(shared.Get(AvatarAnimationOverride.Default).For(Gender.Male));
    }

    [Fact]
    public void EverythingThatCanBeAskedForIsInTheFilesOfPeople()
    {
        var anna = Meeting.Invite("anna");
        var asked = SharedAnimations.Current.AnimationSets.SelectMany(static sets => sets.FemaleAnimationSet!.Animations);
        // Assert.All goes through the whole list before it fails, so one run names all missing
        // clips.
        Assert.All(asked, animation => Assert.NotNull(anna.AnimationPlayer!.FindClip(animation.Clip)));
    }
}
