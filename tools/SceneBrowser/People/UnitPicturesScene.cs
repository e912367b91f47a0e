/*
 * Stages one still picture per unit: a room, a camera, posed people, and sometimes a prop and an
 * audience. The table _shots holds the whole content, and each entry becomes a step that hands it
 * to Show. Show tears down the previous room and builds the next from nothing, so shots do not
 * depend on each other or on their order. Moods are looked up by name in _moods and applied
 * straight to the face shapes.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;

namespace Mirevo.SceneBrowser.People;

/// <summary>
/// Makes the pictures of the units: ./run scenes unit-pictures --shot picture.jpg 960x720 first-minute
/// Those of the menu's categories are 560x608.
/// </summary>
public sealed class UnitPicturesScene : ApplicationScene
{
    /// <summary>
    /// The first entry is the one shown when the scene opens. Unit is the step's name, and the two
    /// vectors are where the camera stands and what it looks at, in world space. An empty list of
    /// people makes a picture of the room alone, as for the quiet room.
    /// </summary>
    private static readonly Shot[] _shots =
    [
        new("onboarding", "office", new(0.3f, 1.24f, 0.5f), new(0.04f, 1.2f, -1.1f), 36, [new("lena", "Seat1", "sit_table_talk")]),
        new("first-minute", "meeting_room", new(0.8f, 1.25f, 0.7f), new(0.06f, 1.2f, -0.75f), 37, [new("grace", "Seat2", "sit_table_talk")]),
        new("panel-interview", "meeting_room", new(1.2f, 1.35f, 1.45f), new(0.2f, 1.08f, -0.75f), 46,
            [new("anna", "Seat1", "sit_table_listen"), new("samuel", "Seat2", "sit_table_talk"), new("david", "Seat3", "sit_table_listen")]),
        new("active-listening", "office", new(0.1f, 1.25f, 0.7f), new(0.15f, 1.2f, -1.1f), 36, [new("arjun", "Seat1", "sit_table_listen")]),
        new("difficult-talk", "meeting_room", new(-0.6f, 1.2f, 0.6f), new(-0.03f, 1.2f, -0.75f), 39,
            [new("walter", "Seat2", "sit_table_defensive_idle", "Doubtful")]),
        new("wrong-date", "office", new(0, 1.24f, 0.5f), new(-0.3f, 1.17f, -1.15f), 41, [new("lena", "Seat1", "sit_table_talk_2")], "poster", "Easel"),
        new("other-side", "meeting_room", new(0.3f, 1.32f, 0.75f), new(0.47f, 1.02f, -0.75f), 46,
            [new("samuel", "Seat1", "sit_table_listen"), new("david", "Seat2", "sit_table_talk", "Doubtful")], "letter", "BetweenSeats"),
        new("hold-the-thread", "meeting_room", new(0.55f, 1.4f, 0.75f), new(0.5f, 1.0f, -0.75f), 50,
            [new("samuel", "Seat1", "sit_table_talk_2"), new("david", "Seat2", "sit_table_listen")], "telephone", "BetweenSeats"),
        new("one-moment", "office", new(0.05f, 1.45f, 0.35f), new(0.02f, 1.01f, -1.1f), 47,
            [new("samuel", "Seat1", "sit_table_talk", "Doubtful")], "sheet", "TableSeat1"),
        new("one-question", "office", new(-0.25f, 1.26f, 0.55f), new(0.02f, 1.18f, -1.1f), 36, [new("anna", "Seat1", "sit_table_listen")]),
        new("no-advice", "office", new(0.35f, 1.3f, 0.6f), new(0.05f, 1.12f, -1.1f), 40, [new("samuel", "Seat1", "sit_table_depressed_idle", "Doubtful")]),
        new("where-you-stand", "0051_AI_Coach_Environment", new(0.45f, 1.24f, 0.75f), new(0.06f, 1.2f, -0.75f), 38, [new("grace", "Seat1", "sit_table_listen")]),
        new("mirevo.quiz", "quiet_room", new(0.4f, 1.25f, 0.7f), new(-0.9f, 0.95f, -1.8f), 42, []),
        new("mirevo.questionnaire", "quiet_room", new(0.2f, 1.2f, 0.4f), new(1.15f, 0.75f, -1.9f), 42, []),
        new("who-listens", "meeting_room", new(-0.35f, 1.35f, 0.8f), new(0.48f, 1.04f, -0.75f), 44,
            [new("david", "Seat1", "sit_table_defensive_idle", "Doubtful"), new("walter", "Seat2", "sit_table_talk")], "sheet", "TableSeat1"),
        new("full-hall", "auditorium", new(0.1f, 1.68f, 1.1f), new(0.35f, 0.93f, -2.3f), 44, [new("arjun", "Seat17", "sit_listen")]),
        new("find-your-voice", "auditorium", new(0.7f, 1.85f, -2.3f), new(1.95f, 1.42f, -4.35f), 42, [new("mei", "Seat22", "sit_talk_1")],
            HasAudience: false),
        new("modulesflat", "meeting_room", new(-0.75f, 1.28f, 0.35f), new(0.02f, 1.2f, -0.75f), 42, [new("samuel", "Seat2", "sit_table_talk")]),
        new("courses", "meeting_room", new(1.75f, 1.5f, 0.95f), new(0.55f, 1.08f, -0.75f), 46,
            [new("arjun", "Seat2", "sit_table_talk"), new("lena", "Seat1", "sit_table_listen")]),
        new("exercises", "office", new(0.25f, 1.26f, 0.35f), new(-0.02f, 1.2f, -1.1f), 42, [new("lena", "Seat1", "sit_table_talk_2")]),
        new("simulators", "meeting_room", new(-0.5f, 1.2f, 0.5f), new(-0.02f, 1.18f, -0.75f), 44, [new("grace", "Seat2", "sit_table_talk_2")]),
        new("customisedunits", "office", new(-0.3f, 1.4f, 0.4f), new(0.03f, 1.07f, -1.1f), 47, [new("mei", "Seat1", "sit_table_talk")],
            "sheet", "TableSeat1"),
    ];

    /// <summary>
    /// Shares from 0 to 1 by shape name. Only the listed shapes are moved, so an entry of 0 is not
    /// idle: it takes that shape back to rest, whatever else had raised it.
    /// </summary>
    private static readonly Dictionary<string, Dictionary<string, float>> _moods = new()
    {
        ["Friendly"] = new() { ["mouthSmile"] = 0.6f, ["browUpLeft"] = 0.2f, ["browUpRight"] = 0.2f },
        ["Doubtful"] = new()
        {
            ["browDownLeft"] = 0.6f,
            ["browDownRight"] = 0.6f,
            ["browInnerUpLeft"] = 0,
            ["browInnerUpRight"] = 0,
            ["mouthPress"] = 0.4f,
            ["mouthSmile"] = 0,
        },
    };

    /// <summary>
    /// Root of the current shot. Camera, prop, people and audience all hang below it, so destroying
    /// it clears the stage.
    /// </summary>
    private SceneObject? _room;

    public override string Name => "unit-pictures";

    public override string About => "The people of each unit, as the pictures on the units' cards show them.";

    public override IReadOnlyList<DemoStep> Steps => [.. _shots.Select(shot => new DemoStep(shot.Unit, () => Show(shot)))];

    protected override void BuildParts(World world) => Show(_shots[0]);

    private void Show(Shot shot)
    {
        _room?.Destroy();
        _room = Guests.Enter(shot.Room);
        var eye = new SceneObject("Eye", _room) { Tag = Camera.MainTag };
        eye.Add<Camera>().FieldOfView = shot.FieldOfView;
        eye.Transform.Position = shot.Eye;
        // Needs the position set before, since the direction is reckoned from there.
        eye.Transform.LookAt(shot.Target);
        // Place is read only when there is a prop, so shots without one can leave both empty.
        if (shot.Prop.Length > 0)
            ModelFile.Load(ContentFolder.PathOf($"rooms/props/{shot.Prop}.glb")).Instantiate(_room.GetChild(shot.Place));
        foreach (var person in shot.People)
        {
            var guest = Guests.Seat(person.Name, _room.GetChild(person.Seat), eye.Transform);
            // Without a fade and one second into the clip, the person is in the pose at once, and
            // the picture catches no blend from another.
            guest.AnimationPlayer!.Play(person.Clip, fade: 0).Time = 1;
            var face = guest.Face!;
            face.BlinkingEnabled = false; // Nobody is taken with closed eyes.
            // Shares become weights out of 100, so 0.6 turns into 60. A mood that is missing from
            // _moods throws here.
            foreach (var (shape, share) in _moods[person.Mood])
                face.FaceRenderer.Shapes.Move(face.FaceRenderer.Shapes.IndexOf(shape), 100 * share, 0.1f);
        }
        // Comes after the named people, because SeatAudience takes only seats that are not
        // occupied.
        if (shot.HasAudience)
            Guests.SeatAudience(_room, eye.Transform); // Most rooms have no seats for one.
    }

    /// <summary>
    /// The defaults fit the common shot: no prop, and an audience wherever the room has seats for
    /// it. A shot in a hall that should stay empty has to set HasAudience to false.
    /// </summary>
    private sealed record Shot(string Unit, string Room, Vector3 Eye, Vector3 Target, float FieldOfView, Person[] People,
        string Prop = "", string Place = "", bool HasAudience = true);

    /// <summary>
    /// Seat names a child of the room, and Mood must be a key of _moods.
    /// </summary>
    private sealed record Person(string Name, string Seat, string Clip, string Mood = "Friendly");
}
