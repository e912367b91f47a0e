/*
 * Holds three scenes for judging people by eye: a gaze that follows a box, two sitting poses side
 * by side, and a row of portraits. Each seats its people through Guests in the meeting room and
 * hands them to a checking component. In the first and last scene a field keeps what the steps
 * need, so BuildParts must have run before them.
 */
using Mirevo.Core.Screenshots;
using Mirevo.DevTools.People;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneStaging.Props;

namespace Mirevo.SceneBrowser.DevTools;

public sealed class EyeFollowScene : ApplicationScene
{
    /// <summary>
    /// The steps move only this transform, to fixed places in the world. The tester has the box as
    /// its target, so the gaze has to follow by itself.
    /// </summary>
    private Transform _box = null!;

    public override string Name => "eye-follow";

    public override string About => "Samuel and a box look at each other, wherever the box goes.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Left", () => _box.Position = new Vector3(-0.6f, 1.2f, 0)),
        new("Right", () => _box.Position = new Vector3(0.6f, 1.2f, 0)),
        new("Up", () => _box.Position = new Vector3(0, 1.7f, 0)),
    ];

    protected override void BuildParts(World world)
    {
        var eyes = MeetingRoom.Enter();
        var box = new SceneObject("Box");
        _box = box.Transform;
        // Starts 0.8 in front of the learner's eyes, along the direction they look.
        _box.Position = eyes.Transform.Position + (eyes.Transform.Forward * 0.8f);
        var renderer = box.Add<MeshRenderer>();
        renderer.Mesh = MeshShapes.Box(0.08f, 0.08f, 0.16f);
        renderer.Materials = [new Material(Shader.Lit) { Colour = new Vector4(0.9f, 0.5f, 0.2f, 1) }];
        box.Add<FaceTowards>();
        var samuel = Guests.Seat("samuel", world.Scenes.FindObject("Seat2")!);
        // Comes last because it needs both the seated avatar and the finished box.
        box.Add(new EyeFollowTester { Avatar = samuel, LookAtTarget = box });
    }
}

public sealed class SitTestScene : ApplicationScene
{
    public override string Name => "sit-test";

    public override string About => "Two people in their idle pose, to compare how they sit.";

    /// <summary>
    /// Nothing to press, since the comparison is complete as soon as the scene is built.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps => [];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        var (samuel, mei) = (Seat("samuel", "Seat1"), Seat("mei", "Seat2"));
        // Root is the "Body" child of Samuel, not the avatar's own object.
        new SceneObject("Test").Add(new SitTest { Avatar = samuel, Other = mei, Root = samuel.Object.GetChild("Body").Transform });

        Avatars.Avatar Seat(string name, string seat) => Guests.Seat(name, world.Scenes.FindObject(seat)!);
    }
}

public sealed class PhotoBoothScene : ApplicationScene
{
    private AvatarBoothCameraScript _booth = null!;

    public override string Name => "photo-booth";

    public override string About => "Takes a picture of everybody in a row, into the folder mirevo-people of temporary files.";

    public override IReadOnlyList<DemoStep> Steps => [new("Take the pictures", TakePictures)];

    protected override void BuildParts(World world)
    {
        var eyes = MeetingRoom.Enter();
        var seat = world.Scenes.FindObject("Seat2")!;
        var row = new SceneObject("Row");
        // Everybody takes the same seat, so one fixed camera position suits them all. Moving them
        // under the row matters too, because the booth is given the row as the parent of its
        // avatars.
        foreach (string name in new[] { "samuel", "anna", "mei" })
            Guests.Seat(name, seat, eyes.Transform).Object.SetParent(row);
        var camera = new SceneObject("Photographer").Add(new Camera { Enabled = false, FieldOfView = 24 });
        camera.Transform.Position = eyes.Transform.Position;
        // Aims 1.15 above the seat's own position, so the picture is centred on the person and not
        // on the foot of the seat.
        camera.Transform.LookAt(seat.Transform.Position + (Vector3.UnitY * 1.15f));
        _booth = row.Add(new AvatarBoothCameraScript
        {
            ScreenshotCamera = camera.Object.Add(new SimpleCameraScreenshot { ScreenshotFormats = new(new ScreenshotOutputFormats.Format()) }),
            AvatarsParent = row,
            Path = Path.Combine(Path.GetTempPath(), "mirevo-people"),
        });
    }

    private void TakePictures()
    {
        // Find gives null where there is no renderer, so the step can end quietly there.
        if (World.Current.Services.Find<Renderer>() is not null) // Nothing is drawn without a window.
            _booth.PhotoAllAvatars();
    }
}
