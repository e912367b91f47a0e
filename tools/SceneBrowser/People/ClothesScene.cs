/*
 * Seats three people in the auditorium and lets the steps change their clothes, age and posture.
 * BuildParts fills the room, the eyes and the array of wearers, on which the steps then work. Look
 * moves the one camera, so that sitting and standing people are both in view.
 */
using Mirevo.Avatars;
using Mirevo.Avatars.Clothes;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneBrowser.People;

public sealed class ClothesScene : ApplicationScene
{
    /// <summary>
    /// The order counts: Ines, Amina, Anna. Wear takes the first two, and the age steps take index
    /// 2.
    /// </summary>
    private Avatar[] _wearers = [];
    private SceneObject _room = null!;

    public override string Name => "clothes";

    public override string About => "What people wear, on a chair and standing: hats, skirts, a headscarf, and another age.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Skirt", () => Wear("business_skirt")),
        new("Hat", () => Wear("casual_hat")),
        new("Suit", () => Wear("business_suit")),
        new("Their own", () => Array.ForEach(_wearers, static one => one.Object.Get<SwapAvatarOutfitv05>().RemoveOutfit())),
        new("Stand up", StandUp),
        new("Older", () => _wearers[2].Object.Get<ChangeAvatarAge>().MakeOld()),
        new("Younger", () => _wearers[2].Object.Get<ChangeAvatarAge>().MakeYoung()),
        new("From the side", () => Look(new(-2.6f, 1.05f, -0.5f), new(-0.7f, 0.75f, -1.05f))),
    ];

    protected override void BuildParts(World world)
    {
        _room = Guests.Enter("auditorium");
        // Look finds this object by its name, so it must be made, and called "Eyes", before the
        // first call.
        var eyes = new SceneObject("Eyes", _room) { Tag = Camera.MainTag };
        eyes.Add<Camera>().FieldOfView = 40;
        Look(new(0.5f, 1.3f, 1.6f), new(0.25f, 0.72f, -1.2f));
        _wearers = [Guests.Seat("ines", _room.GetChild("Seat5")), Guests.Seat("amina", _room.GetChild("Seat4")), Guests.Seat("anna", _room.GetChild("Seat3"))];
        foreach (var one in _wearers)
        {
            // No fade, so they sit from the start and do not blend in from another pose.
            one.AnimationPlayer!.Play("sit_idle", fade: 0);
            one.LookAt(eyes.Transform);
        }
    }

    private void Look(Vector3 from, Vector3 at)
    {
        // Position comes first, because the direction to the target depends on it.
        _room.GetChild("Eyes").Transform.Position = from;
        _room.GetChild("Eyes").Transform.LookAt(at);
    }

    private void Wear(string outfit)
    {
        // The changes are not awaited, so each of the two may be done at a different time.
        foreach (var one in _wearers.Take(2)) // Anna has no wardrobe.
            one.Object.Get<SwapAvatarOutfitv05>().ApplyOutfitAsync(outfit).Forget("Changing clothes");
    }

    private void StandUp()
    {
        Look(new(0.3f, 1.3f, 3.3f), new(0, 0.9f, -0.3f));
        for (int i = 0; i < _wearers.Length; i++)
        {
            var place = new SceneObject($"Stand{i}", _room);
            // Places them 0.8 apart from right to left: x is 0.7, then -0.1, then -0.9.
            place.Transform.Position = new Vector3(0.7f - (0.8f * i), 0, -0.3f);
            _wearers[i].PlaceInSeat(place.Add(new AvatarSeat { StandingSeat = true }));
        }
    }
}
