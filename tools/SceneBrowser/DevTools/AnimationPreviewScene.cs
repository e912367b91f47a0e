/*
 * Seats three people in the same place and lets AvatarAnimationPreview play their movements.
 * BuildParts enters the room first, because both the eyes and "Seat2" come from it, and the steps
 * pass straight to the preview.
 */
using Mirevo.Avatars;
using Mirevo.DevTools.Animations;
using Mirevo.Engine;
using Mirevo.SceneBrowser.People;

namespace Mirevo.SceneBrowser.DevTools;

public sealed class AnimationPreviewScene : ApplicationScene
{
    private AvatarAnimationPreview _preview = null!;

    public override string Name => "animation-preview";

    public override string About => "Every movement, stance and mood of people, one at a time.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Play", () => _preview.PlayAnimation()),
        new("All while sitting", () => _preview.PlaySitAnimations()),
        new("All while standing", () => _preview.PlayStandAnimations()),
    ];

    protected override void BuildParts(World world)
    {
        var eyes = MeetingRoom.Enter();
        // The guests and the extra places all hang on this one seat. Without an object of this
        // name the scene cannot be built.
        var seat = world.Scenes.FindObject("Seat2")!;
        _preview = new SceneObject("Preview").Add(new AvatarAnimationPreview
        {
            AvailableAvatars = [.. new[] { "samuel", "anna", "mei" }.Select(name => Guests.Seat(name, seat, eyes.Transform))],
            Seat = seat.Get<AvatarSeat>(),
            StandingSeat = AddSeat("Standing", new AvatarSeat { StandingSeat = true }),
            BedSeat = AddSeat("Bed", new AvatarSeat { BedSeat = true }),
        });

        // Makes each extra place a child of the seat without moving it, so standing and lying
        // start from the same spot as sitting.
        AvatarSeat AddSeat(string name, AvatarSeat place) => new SceneObject(name, seat).Add(place);
    }
}
