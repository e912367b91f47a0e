using Mirevo.Engine;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.LipSync;
using Newtonsoft.Json;

namespace Mirevo.SceneBrowser.People;

public sealed class MeetingScene : DemoScene
{
    private Guest _anna = null!;
    private Guest _samuel = null!;
    private Guest _mei = null!;
    private Dictionary<string, Dictionary<string, float>> _moods = [];

    public override string Name => "meeting";

    public override string About => "Three people at a table who look at you, speak and change their moods.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Samuel speaks", () => _samuel.Say("samuel_greeting")),
        new("Anna speaks", () => _anna.Say("anna_welcome")),
        new("Mei speaks", () => _mei.Say("mei_question")),
        .. _moods.Keys.Select(mood => new DemoStep(mood, () => Show(mood))),
    ];

    public override void Build(World world)
    {
        var camera = MeetingRoom.Enter();
        camera.FieldOfView = 43;
        var eyes = camera.Transform;
        (eyes.LocalPosition, eyes.LocalEulerAngles) = (new Vector3(0, 1.3f, -0.45f), new Vector3(8, 0, 0));
        var room = camera.Object.Parent!.Parent!;
        _anna = Seat("anna", room.GetChild("Seat1"), eyes, VoiceType.Female);
        _samuel = Seat("samuel", room.GetChild("Seat2"), eyes, VoiceType.Male);
        _mei = Seat("mei", room.GetChild("Seat3"), eyes, VoiceType.Female);
        string moods = File.ReadAllText(ContentFolder.PathOf("people/emotions.json"));
        _moods = JsonConvert.DeserializeObject<Dictionary<string, Dictionary<string, float>>>(moods)!;
    }

    private static Guest Seat(string name, SceneObject seat, Transform eyes, VoiceType voice)
    {
        var guest = new Guest(ModelFile.Load(ContentFolder.PathOf($"people/{name}.glb")), seat, eyes, voice);
        guest.Player.Play("sit_table_idle").Time = name.Length; // Nobody breathes in step.
        return guest;
    }

    private void Show(string mood)
    {
        foreach (var guest in new[] { _anna, _samuel, _mei })
            guest.Face.Show(_moods[mood]);
    }
}
