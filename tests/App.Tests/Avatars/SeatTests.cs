/*
 * Checks how avatars take, share and leave seats, and how stance and the hands' shadow follow from
 * the seat. The tests invite avatars into a Meeting, which supplies the near, far and standing
 * seats and the app whose frames make animations and loading go on. Two tests load a room model
 * instead and take seats from it. xUnit makes a new instance for each test, so no seat stays taken
 * from one to the next.
 */
using Mirevo.Avatars;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.People;
using Mirevo.SceneStaging.Environments;

namespace Mirevo.App.Tests.Avatars;

public sealed class SeatTests : IDisposable
{
    private readonly Meeting _meeting = new();

    public void Dispose() => _meeting.Dispose();

    [Fact]
    public void MovingFreesTheOldSeatAndIsToldOnce()
    {
        var told = new List<AvatarMovedSeatEvent>();
        EventsManager.Subscribe<AvatarMovedSeatEvent>(told.Add);
        var anna = Meeting.Invite("anna", _meeting.Near);
        // The subscription is older than the invitation, so whatever taking the first seat
        // reported is dropped and only the move is counted.
        told.Clear();
        anna.PlaceInSeat(_meeting.Far);

        Assert.Equal([new(anna, _meeting.Far)], told);
        Assert.Equal((false, true), (_meeting.Near.Occupied, _meeting.Far.Occupied));
        Assert.Equal(_meeting.Far.Transform.Position, anna.Transform.Position);
    }

    [Fact]
    public void ASeatIsTakenUntilEverybodyHasLeft()
    {
        var changes = new List<bool>();
        _meeting.Near.OnOccupiedChanged += changes.Add;
        var (anna, samuel) = (Meeting.Invite("anna", _meeting.Near), Meeting.Invite("samuel", _meeting.Near));
        anna.PlaceInSeat(_meeting.Far);
        Assert.True(_meeting.Near.Occupied);

        samuel.Object.DestroyNow();
        // Two arrivals and two departures make only two changes: true with Anna, nothing for
        // Samuel or when Anna leaves, false when Samuel is destroyed.
        Assert.Equal([true, false], changes);
    }

    [Fact]
    public void WhoStandsStaysOnTheirFeet()
    {
        var anna = Meeting.Invite("anna", _meeting.Standing);
        anna.Animate("Nod", findExactMatch: true);
        _meeting.App.Run(4);
        Assert.StartsWith("stand_idle", Meeting.ClipOf(anna), StringComparison.Ordinal);
        Assert.True(anna.HeadTransform.Position.Y > 1.4f, $"The head is at {anna.HeadTransform.Position}.");
        Assert.Equal(ClothingStanceType.Standing, anna.CurrentClothingStanceType);
    }

    [Fact]
    public void ATagWithASeatsNameLeadsThere()
    {
        var loading = new SceneObject("Loading").Add<Runner>()
            .StartRoutine(EnvironmentManager.Instance!.LoadEnvironment(new AssetReference("rooms", "quiet_room.glb")));
        // The seats can be looked up only once the routine has loaded the room.
        _meeting.App.RunUntil(() => loading.IsDone);
        var seat = EnvironmentManager.Instance.FindInRoom<AvatarSeat>()[0];
        var anna = Meeting.Invite("anna", _meeting.Near);
        // The name goes in upper case, so a lookup that minds case would miss a seat such as
        // "Seat1".
        anna.Animate($"move_{seat.Object.Name.ToUpperInvariant()}");
        Assert.Same(seat, anna.CurrentSeat);
    }

    [Fact]
    public void HandsTakeLightFromATableOnlyWhileTheyAreThere()
    {
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate(equip: RoomMarks.Equip);
        var seat = room.GetChild("Seat1").Get<AvatarSeat>();
        var shadow = seat.Object.GetChild("HandsShadow");
        Assert.False(shadow.ActiveInTree);

        var anna = Meeting.Invite("anna", seat);
        Assert.True(StrengthDuring("sit_table_idle") > 0.7f);
        Assert.Equal(0, StrengthDuring("sit_idle"));
        anna.SetHidden(true);
        Assert.Equal(0, StrengthDuring("sit_table_idle"));
        anna.PlaceInSeat(_meeting.Near);
        Assert.False(shadow.ActiveInTree);

        // Plays the clip without a fade, lets it act briefly and reads the W of the shadow's
        // colour. A disabled renderer counts as 0, so switched off and fully faded give the same
        // answer.
        float StrengthDuring(string clip)
        {
            anna.AnimationPlayer!.Play(clip, fade: 0);
            _meeting.App.Run(0.1);
            var renderer = shadow.Get<MeshRenderer>();
            return renderer.Enabled ? renderer.Materials[0].Colour.W : 0;
        }
    }

    /// <summary>
    /// Empty, since it is needed only as the component that the loading routine runs on.
    /// </summary>
    private sealed class Runner : Component;
}
