/*
 * Tests how AvatarManager turns a cast list into characters, finds and removes them, and tells
 * which one the learner is looking at or has entered. LoadAvatar returns its result at once and
 * needs the avatar's content to be there already, so the constructor first loads lena through
 * AddressablesManager. The tests use samuel as somebody who exists but has not been loaded.
 * Characters are known by a name that is separate from the ID of the body playing them, which lets
 * several characters share lena.
 */
using Mirevo.Avatars;
using Mirevo.Engine.Audio;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Units;

namespace Mirevo.App.Tests.Avatars;

public sealed class CastTests : IDisposable
{
    private readonly TestApp _app = new();

    public CastTests()
    {
        _app.LaunchForRegular();
        Load("lena");
    }

    private static AvatarManager People => AvatarManager.Instance!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ACharacterIsTheSameInAnySpelling()
    {
        // Names are compared without regard to case, and the object keeps the spelling it was
        // first loaded with. A second load returns the existing avatar instead of a duplicate.
        var grace = People.LoadAvatar("GRACE", "lena");
        Assert.Same(grace, People.LoadAvatar("grace", "lena"));
        Assert.Same(grace, People.GetAvatar("Grace"));
        Assert.Equal("GRACE", grace!.Object.Name);
    }

    [Fact]
    public void WhoCannotPlayIsReportedAndTheOthersCome()
    {
        // One unknown ID and one body that is not loaded: both are skipped without stopping Ben
        // from being loaded between them.
        People.LoadCast([new("Grace", "nobody"), new("Ben", "lena"), new("Ida", "samuel")], removeUnusedAvatars: true);
        Assert.Equal(["Ben"], People.LoadedAvatars.Select(static one => one.Object.Name));
        Assert.Contains(_app.Lines, static line => $"{line}".Contains("Nobody can play Grace", StringComparison.Ordinal));
        // Loading does not make anybody active; that takes SetVisibleCast.
        Assert.Empty(People.GetActiveAvatars(includeUser: true));

        People.SetVisibleCast(["BEN"]);
        Assert.Single(People.GetActiveAvatars(includeUser: true));
        People.LoadCast([new("Ida", "lena")], removeUnusedAvatars: true);
        Assert.Equal(["Ida"], People.LoadedAvatars.Select(static one => one.Object.Name));
    }

    /// <summary>
    /// A failed load clears the profile's choice only when the character is the User. For Grace the
    /// same missing body leaves the choice alone.
    /// </summary>
    [Theory]
    [InlineData("Grace", "samuel")]
    [InlineData("User", null)]
    public void OnlyTheLearnersOwnChoiceIsGivenUpWhenItIsNotThere(string character, string? expected)
    {
        UserProfileManager.Instance!.UserProfile.CurrentAvatar = "samuel";
        Assert.Null(People.LoadAvatar(character, "samuel"));
        Assert.Equal(expected, UserProfileManager.Instance.UserProfile.CurrentAvatar);
    }

    [Fact]
    public void ACharacterCanBeTheLearnersTwin()
    {
        var user = People.LoadAvatar("User", "lena");
        // UserTwin stands for whichever body the user has, here lena. The user is not in this cast
        // but survives the removal of unused avatars.
        People.LoadCast([new("Twin", CastMember.UserTwin)], removeUnusedAvatars: true);
        Assert.Equal("lena", People.GetAvatar("twin")!.AvatarBankID);
        Assert.Equal((user, true), (People.UserAvatar, People.IsUserAvatar(user)));

        People.UnloadAll(keepUser: true);
        Assert.Equal([user!], People.LoadedAvatars);
    }

    /// <summary>
    /// Seen from the origin, the two stand about 33.7 degrees to either side. At a yaw of 20 the
    /// right one is 13.7 off the middle and the left one 53.7. At -80 the left one is 46.3 off and
    /// still chosen. At 180 both are behind, so the answer is null.
    /// </summary>
    [Fact]
    public void ThePersonNearestToTheMiddleOfTheViewIsLookedAt()
    {
        People.LoadAvatar("User", "lena");
        var eyes = PlayerRigManager.Instance!.ActiveRig!.EyeTransform;
        var (left, right) = (People.LoadAvatar("Left", "lena")!, People.LoadAvatar("Right", "lena")!);
        left.Transform.Position = new Vector3(-2, 0, 3);
        right.Transform.Position = new Vector3(2, 0, 3);
        _app.RunFrame();

        eyes.Rotation = Angles.FromEuler(0, 20, 0);
        Assert.Same(right, People.GetLookedAtAvatar());
        eyes.Rotation = Angles.FromEuler(0, -80, 0);
        Assert.Same(left, People.GetLookedAtAvatar());
        eyes.Rotation = Angles.FromEuler(0, 180, 0);
        Assert.Null(People.GetLookedAtAvatar());
    }

    /// <summary>
    /// The listener stands two metres in front of the eyes or two metres behind them, and speaks
    /// only in the first case.
    /// </summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(-2, 0)]
    public void InAPauseOnlyWhoIsLookedAtSaysSomething(float metresAhead, int expected)
    {
        People.LoadAvatar("User", "lena");
        _app.RunFrame();
        var listener = People.LoadAvatar("Ida", "lena")!;
        listener.Transform.Position = metresAhead * PlayerRigManager.Instance!.ActiveRig!.EyeTransform.Forward;
        listener.Interjections = [AudioClip.Silent("ida", 8000, channels: 1, 16000)];
        ListeningTests.Speak(_app.World, seconds: 7);
        listener.SetListeningToUserBehaviour(true);
        int times = 0;
        // 900 frames are about 15 seconds, long enough to expose a repeated interjection. Only the
        // change from silent to playing is counted, so one clip lasting many frames counts once.
        for (int i = 0; i < 900; i++)
        {
            bool spoke = listener.VoiceSource!.IsPlaying;
            _app.RunFrame();
            times += !spoke && listener.VoiceSource.IsPlaying ? 1 : 0;
        }
        Assert.Equal(expected, times);
    }

    [Fact]
    public void EnteringAndLeavingABodyIsAnnounced()
    {
        var told = new List<(Avatar?, bool)>();
        var user = People.LoadAvatar("User", "lena")!;
        AvatarManager.OnEmbodimentChange += (avatar, isIn) => told.Add((avatar, isIn));
        user.SetBodyForFirstPersonPoV(true, hideBody: false);
        Assert.Same(user, People.GetCurrentlyEmbodiedAvatar());
        Assert.Equal(Layers.AvatarFP, user.Object.GetChild("Face").Layer);
        Assert.False(user.GazeTarget!.Enabled);
        // The tag is not attached to the avatar. It finds the embodied head by itself and stays
        // one unit above it.
        var tag = new SceneObject("Name tag").Add(new AvatarHeadTracking { Offset = Vector3.UnitY }).Transform;
        _app.Run(0.1);
        Assert.Equal(user.HeadTransform.Position.Y + 1, tag.Position.Y, 0.01f);

        // Unloading a body the learner is in must announce the exit as well, so listeners never
        // keep an embodied avatar that is gone.
        People.UnloadAvatar("user");
        Assert.Equal([(user, true), (user, false)], told);
        Assert.Null(People.UserAvatar);
    }

    private void Load(string id)
    {
        var loading = AddressablesManager.Current.LoadAvatarAsync(id);
        _app.RunUntil(() => loading.IsCompleted);
    }
}
