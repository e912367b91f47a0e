/*
 * Frames a single seated face at portrait distance, so that each mood of each catalogued avatar
 * can be judged. BuildParts enters the room, makes the camera and seats the first person; the
 * steps then move the camera, set a mood or swap the person. Seat has to follow the room and the
 * camera, because it reads _room and _eyes.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.People;

namespace Mirevo.SceneBrowser.People;

public sealed class FacesScene : ApplicationScene
{
    private SceneObject _room = null!;
    private Transform _eyes = null!;
    private Avatar _person = null!;

    public override string Name => "faces";

    public override string About => "Everybody's face in every mood, from close by and from across a table.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. new[] { 0.6f, 1.2f, 2 }.Select(distance => new DemoStep(FormattableString.Invariant($"{distance} m"), () => Look(distance))),
        .. Enum.GetValues<Emotions>().Select(mood => new DemoStep($"{mood}", () => _person.SetEmotionTo(mood))),
        .. AvatarBank.Current.AvatarInfos.Select(info => new DemoStep(info.ID, () => Seat(info.ID))),
    ];

    protected override void BuildParts(World world)
    {
        _room = Guests.Enter("meeting_room");
        var eyes = new SceneObject("Eyes", _room) { Tag = Camera.MainTag };
        eyes.Add<Camera>().FieldOfView = 30;
        _eyes = eyes.Transform;
        Seat("anna");
    }

    private void Seat(string id)
    {
        // Nobody sits here on the first call, hence the null check.
        _person?.Object.Destroy();
        _person = Guests.Seat(id, _room.GetChild("Seat2"), _eyes);
        _person.StartRoutine(LookCR());
    }

    private IEnumerator LookCR()
    {
        yield return Wait.Seconds(0.2f); // They sit only with the next frame.
        Look(1.2f);
    }

    /// <summary>
    /// Aims six centimetres below the eyes, and backs off along the seat's forward: at 1.2 the
    /// camera is 1.2 m in front of that point.
    /// </summary>
    private void Look(float distance)
    {
        var face = _person.Object.GetChild("Eyes").Transform.Position - (0.06f * Vector3.UnitY);
        var seat = _room.GetChild("Seat2").Transform;
        _eyes.Position = face + (distance * seat.Forward);
        _eyes.LookAt(face);
    }
}
