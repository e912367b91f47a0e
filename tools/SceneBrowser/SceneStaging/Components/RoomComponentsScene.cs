/*
 * Furnishes a meeting room from a JSON list of components and lets the steps send commands to
 * things in it. BuildParts prepares sounds, room, camera and one guest, and installs the list
 * last, when all of these exist. Read finds the list by scene name and also serves
 * PanelComponentsScene.
 */
using Mirevo.Core;
using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneStaging.Components;
using Mirevo.Voice.Sounds;
using Newtonsoft.Json;

namespace Mirevo.SceneBrowser.SceneStaging.Components;

public sealed class RoomComponentsScene : ApplicationScene
{
    public override string Name => "room-components";

    public override string About => "What authors put into a room without code: the list beside this scene.";

    /// <summary>
    /// Radio, Lamp and Slam must be the names of script targets. This class creates none of them
    /// itself, and Send throws if one is missing.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Radio", static () => Send("Radio", "play")),
        new("Light", static () => Send("Lamp", "on")),
        new("Slam the door", static () => Send("Slam", "now")),
    ];

    /// <summary>A list as it stands in the files of rooms, units and panels.</summary>
    public static List<ComponentEntry> Read(string name) =>
        JsonConvert.DeserializeObject<List<ComponentEntry>>(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "components", $"{name}.json")))!;

    /// <summary>As scripts do.</summary>
    private static void Send(string target, string command) => ScriptTarget.Find(target)!.SetCommand(command);

    protected override void BuildParts(World world)
    {
        new SceneObject("Sounds").Add(new AudioController { GeneralAudioBank = AudioBank.Load("sounds/bank.json") });
        var room = Guests.Enter("meeting_room");
        // Made before the guest is seated, because Guests.Seat is given this transform.
        var eyes = new SceneObject("Camera", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        eyes.Add<Camera>();
        Guests.Seat("grace", room.GetChild("Seat2"), eyes.Transform).Object.Name = "Grace";
        Installation.AddTo(room, Read(Name), "rooms", isPanel: false);
    }
}
