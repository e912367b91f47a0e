/*
 * Seats the user's own avatar opposite the camera, like a reflection, and lets it speak through
 * the microphone. BuildParts settles the source of sound first, then makes the microphone, the
 * room, the camera and the body that looks at it.
 */
using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Drawing;
using Mirevo.People;
using Mirevo.Voice.Recording;

namespace Mirevo.SceneBrowser.People;

public sealed class MirrorScene : ApplicationScene
{
    private Avatar _you = null!;
    private MVMicrophone _microphone = null!;

    public override string Name => "mirror";

    public override string About => "Your own body, as others see it. Its lips move with your voice, or with a recorded line.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Speak", () => _microphone.StartMicrophone()),
        new("Smile", () => _you.SetEmotionTo(Emotions.Happy)),
    ];

    protected override void BuildParts(World world)
    {
        var recorder = AudioRecorder.Of(world);
        // Without a device to record from, a recorded line plays the part of the microphone, so
        // the Speak step works on such machines too.
        if (!recorder.CanRecord(""))
            recorder.Replace(new FileMicrophone(world.Clock, Guests.Line("mei_question")));
        _microphone = new SceneObject("Microphone").Add<MVMicrophone>();
        var room = Guests.Enter("meeting_room");
        var eyes = new SceneObject("Eyes", room.GetChild("Seat2")) { Tag = Camera.MainTag };
        (eyes.Transform.LocalPosition, eyes.Transform.LocalEulerAngles) = (new Vector3(0, 1.3f, 0.25f), new Vector3(9, 0, 0));
        eyes.Add<Camera>().FieldOfView = 44;
        _you = Guests.Seat("ines", room.GetChild("UserSeat"), eyes.Transform);
        // First-person mode with the body left visible, since here the body is what one looks at.
        _you.SetBodyForFirstPersonPoV(true, hideBody: false);
    }
}
