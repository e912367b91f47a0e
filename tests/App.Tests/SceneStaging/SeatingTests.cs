/*
 * Tests who sits where once a room is staged, and who is loaded for each part. Most tests play a
 * staging through the shared stage and then read seats or avatar IDs from the avatar manager.
 * Those about customised rooms first store a customisation with Invite, because the dynamic steps
 * take room, people and seats from there. Playing a second staging on the same stage shows what is
 * kept, restored or forgotten between scenes.
 */
using Mirevo.Core.Errors;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Newtonsoft.Json.Linq;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class SeatingTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>What a teacher may write, and where people sit then.</summary>
    [Theory]
    [InlineData("meeting_room", "Seat1,Seat2,Seat3", "", "", "")]
    [InlineData("meeting_room", "Seat2,Seat1,Seat3", "", "Seat1", "")]
    [InlineData("meeting_room", "Seat1,Seat2,Seat3", "Seat1", "Seat1", "seat3 ")]
    [InlineData("meeting_room", "Seat1,Seat3,Seat2", "Balcony", "Seat3", "UserSeat")]
    [InlineData("meeting_room", "SeatDoor,Seat1,Seat2", "SeatDoor", "SeatDoorway", "")] // Both are in the same door.
    [InlineData("meeting_room", "Seat1,Seat2,Seat3,SeatTable", "", "", "", "")] // At the door, one would be hidden.
    [InlineData("office", "Seat1,SeatDoor", "", "")]
    [InlineData("office", "SeatDoor,Seat1", " ", "Seat1 ")]
    [InlineData("auditorium", "Seat1,SeatStage", "Seat99", "SeatStage")]
    public void EverybodyIsSeenInAPlaceOfTheirOwn(string room, string expected, params string[] wanted)
    {
        // The number of wishes sets the number of people, so two wishes invite Grace and Walter.
        // Wishes are matched regardless of case and outer spaces: "seat3 " gives Seat3. A seat
        // that is unknown, taken or the learner's own is replaced by a free one: with "Balcony",
        // "Seat3" and "UserSeat", Grace gets Seat1, Walter Seat3 and Lena Seat2.
        string[] people = [.. new[] { "Grace", "Walter", "Lena", "Mei" }.Take(wanted.Length)];
        Invite(room, people, wanted);
        // The content step runs to its end before the staging step that uses the room and people.
        _stage.Play(new DynamicDownloadableContentNode());
        _stage.Play(new DynamicStagingNode());

        Assert.Equal(expected.Split(','), people.Select(static name => Stage.People.GetAvatar(name)!.CurrentSeat!.Object.Name));
        // A seat only counts if the learner can see who sits there, so each head is projected into
        // the picture and must land within its pixels.
        var camera = PlayerRigManager.Instance!.ActiveRig.Camera!;
        Assert.All(people, name =>
        {
            Assert.False(Stage.People.GetAvatar(name)!.IsHidden);
            var face = camera.ToScreen(Stage.People.GetAvatar(name)!.HeadTransform.Position);
            Assert.InRange(face.X, 0, camera.PixelSize.Width);
            Assert.InRange(face.Y, 0, camera.PixelSize.Height);
        });
    }

    [Fact]
    public void ARoomThatIsTooSmallSaysSoBeforeTheTalk()
    {
        Invite("0051_AI_Coach_Environment", ["Grace", "Walter"], ["", ""]);
        // Only begun and not played, because what ends the wait is the error and not the next
        // step.
        Stage.Begin(new DynamicStagingNode());
        _stage.App.RunUntil(() => _stage.App.Errors.Count > 0);
        Assert.Contains(ErrorConsts.ROOM_TOO_SMALL, _stage.App.Errors[0].Message);
    }

    [Fact]
    public void WhoeverMovedOrLeftIsBackForTheSameScene()
    {
        // Two people ask for Seat2 and one asks for nothing. The checks below rely on how this is
        // settled: Walter gets Seat1 and Lena Seat3.
        var scene = Stage.Meeting("Grace", "Walter", "Lena") with { Seats = ["Seat2", "Seat2", ""] };
        _stage.Play(scene);
        // No frame runs before the check, so a scene that already stands has to be passed over at
        // once.
        Stage.Begin(new StagingNode { Staging = scene });
        Assert.IsNotType<StagingNode>(StepSequencer.Instance!.CurrentStep);

        // After a move, the same staging no longer matches what is in the room and has to seat
        // Lena again. The same goes for Walter once he is unloaded.
        Stage.People.GetAvatar("Lena")!.SetCommand("move_SeatDoor");
        _stage.Play(scene);
        Assert.Equal("Seat3", Stage.People.GetAvatar("Lena")!.CurrentSeat!.Object.Name);

        Stage.People.UnloadAvatar("Walter");
        _stage.Play(scene);
        Assert.Equal("Seat1", Stage.People.GetAvatar("Walter")!.CurrentSeat!.Object.Name);
    }

    [Fact]
    public void SomebodyFromOutsideTheUnitTakesOverAPartAndNobodyVanishes()
    {
        // An entry may name the avatar for a part after an equals sign. "mei" is not in the unit's
        // cast but is loaded all the same, while an unknown ID falls back to the avatar that the
        // cast gives Walter.
        _stage.Play(Stage.Meeting("Grace=mei", "Walter=nobody"));
        Assert.Equal(["mei", "walter"], new[] { "Grace", "Walter" }.Select(static name => Stage.People.GetAvatar(name)!.AvatarBankID));
    }

    [Fact]
    public void TheLearnersTwinIsThereInTheFirstRoom()
    {
        // Set before the staging, which looks up the learner's avatar for the twin. The learner
        // has no body here, so the twin cannot depend on one.
        UserProfileManager.Instance!.UserProfile.CurrentAvatar = "ines";
        _stage.Play(Stage.Meeting("Twin") with { CharacterInfo = [new() { AvatarName = "Twin", AvatarID = CastMember.UserTwin }] });
        Assert.Equal("ines", Stage.People.GetAvatar("Twin")!.AvatarBankID);
    }

    [Fact]
    public void NobodyComesBackToAViewOfTheRoomBefore()
    {
        // The first scene leaves a camera instruction behind. The second has none of its own and
        // must clear it, as that view belongs to the scene before.
        _stage.Play(Stage.Meeting("Grace") with { StartCameraInstruction = new() { CameraDirectionID = "door" } });
        Assert.NotNull(CameraDirector.Instance!.LastPlayedInstruction);
        _stage.Play(Stage.Meeting("Walter"));
        Assert.Null(CameraDirector.Instance.LastPlayedInstruction);
    }

    /// <summary>
    /// Puts a customisation in place for the dynamic steps to read. People and seats are paired by
    /// position, and the avatar ID is the name in lower case, such as "grace" for Grace.
    /// </summary>
    private static void Invite(string room, string[] people, string[] seats) => CustomisationsStorage.Current.Use(new JObject
    {
        ["environment"] = new JObject { ["sceneID"] = room },
        ["avatars"] = new JArray(people.Zip(seats, static (name, seat) =>
            new JObject { ["avatarName"] = name, ["avatarID"] = name.ToLowerInvariant(), ["seat"] = seat })),
    });
}
