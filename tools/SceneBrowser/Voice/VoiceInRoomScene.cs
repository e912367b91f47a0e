using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.LipSync;
using Mirevo.SceneBrowser.People;

namespace Mirevo.SceneBrowser.Voice;

public sealed class VoiceInRoomScene : DemoScene
{
    private Guest _anna = null!;
    private Guest _mei = null!;
    private AudioMixer _mixer = null!;

    public override string Name => "voice-in-the-room";

    public override string About => "As with a headset: voices come from where people sit, and back from the walls.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Left", () => _anna.Say("anna_welcome")),
        new("Right", () => _mei.Say("mei_question")),
        new("No walls", () => _mixer.TransitionTo("Dry", seconds: 0.5f)),
        new("Small room", () => _mixer.TransitionTo("Small_Reverb", seconds: 0.5f)),
        new("Hall", () => _mixer.TransitionTo("Large_Reverb", seconds: 0.5f)),
    ];

    public override void Build(World world)
    {
        _mixer = AudioSystem.Of(world).Mixer;
        var eyes = MeetingRoom.Enter().Object;
        _anna = Seat("anna", "Seat1", eyes);
        _mei = Seat("mei", "Seat3", eyes);
    }

    private static Guest Seat(string name, string seat, SceneObject eyes)
    {
        var model = ModelFile.Load(ContentFolder.PathOf($"people/{name}.glb"));
        var guest = new Guest(model, eyes.Parent!.Parent!.GetChild(seat), eyes.Transform, VoiceType.Female);
        guest.Player.Play("sit_table_idle");
        guest.Voice.SpatialBlend = 1;
        return guest;
    }
}
