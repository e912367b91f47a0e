/*
 * Lets two people speak from different seats, so that direction and reverberation can be compared.
 * BuildParts takes the world's mixer, places the camera at the user's seat and then seats both
 * guests, whose voices go to the Voices group. The first two steps make a guest speak; the others
 * blend the mixer to another named state over half a second.
 */
using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.SceneBrowser.People;
using Mirevo.Voice.Surroundings;

namespace Mirevo.SceneBrowser.Voice;

public sealed class VoiceInRoomScene : ApplicationScene
{
    private Avatar _anna = null!;
    private Avatar _mei = null!;
    private AudioMixer _mixer = null!;

    public override string Name => "voice-in-the-room";

    public override string About => "As with a headset: voices come from where people sit, and back from the walls.";

    /// <summary>
    /// The names given to TransitionTo have to match those that the mixer knows, as they are plain
    /// strings that the compiler cannot check.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Left", () => _anna.Say(Guests.Line("anna_welcome"))),
        new("Right", () => _mei.Say(Guests.Line("mei_question"))),
        new("No walls", () => _mixer.TransitionTo("Dry", seconds: 0.5f)),
        new("Small room", () => _mixer.TransitionTo("Small_Reverb", seconds: 0.5f)),
        new("Hall", () => _mixer.TransitionTo("Large_Reverb", seconds: 0.5f)),
    ];

    protected override void BuildParts(World world)
    {
        _mixer = AudioSystem.Of(world).Mixer;
        var room = Guests.Enter("meeting_room");
        var eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        eyes.Add<Camera>();
        // The eyes must exist by now, because Seat passes their transform on with the guest.
        _anna = Seat("anna", room.GetChild("Seat1"), eyes);
        _mei = Seat("mei", room.GetChild("Seat3"), eyes);
    }

    private static Avatar Seat(string name, SceneObject seat, SceneObject eyes)
    {
        var guest = Guests.Seat(name, seat, eyes.Transform);
        // The spatializer is removed before the blend and the group of the same source are set by
        // hand.
        guest.VoiceSource!.Object.Get<VRSpatializer>().DestroyNow(); // It does this with a headset only.
        (guest.VoiceSource.SpatialBlend, guest.VoiceSource.Group) = (1, MixerGroup.Voices);
        return guest;
    }
}
