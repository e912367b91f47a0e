/*
 * Holds three small scenes for trying out helpers: a skeleton drawn on its own, a film camera that
 * saves pictures, and a component that reads texts again. Each scene builds its helper in
 * BuildParts and keeps it in a field, and its steps call that helper. The fields are null until
 * BuildParts has run, so no step may run before it.
 */
using System.Globalization;
using Mirevo.Avatars;
using Mirevo.Core.Screenshots;
using Mirevo.DevTools;
using Mirevo.DevTools.People;
using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Menus.Behaviours;
using Mirevo.SceneBrowser.People;

namespace Mirevo.SceneBrowser.DevTools;

/// <summary>
/// The bones are drawn by a view of their own beside Samuel's body, so the body can be hidden while
/// they stay.
/// </summary>
public sealed class SkeletonScene : ApplicationScene
{
    private Avatar _samuel = null!;
    private ViewSkeleton _bones = null!;
    private DistanceViewer _distances = null!;
    private Text _measured = null!;

    public override string Name => "skeleton";

    public override string About => "Samuel's bones, and how long his left arm is.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Bones alone", () => ShowBody(false)),
        new("Wave", () => _samuel.Animate("wave")),
        new("Measure the arm", Measure),
        new("With his body", () => ShowBody(true)),
    ];

    protected override void BuildParts(World world)
    {
        var eyes = MeetingRoom.Enter();
        _samuel = Guests.Seat("samuel", world.Scenes.FindObject("Seat2")!, eyes.Transform);
        var skeleton = _samuel.Object.FindInChildren<Skeleton>()!;
        // ShowBody can switch off the body's meshes, and the bones must go on moving when nothing
        // of the body is drawn.
        skeleton.MovesUnseen = true;
        _bones = new SceneObject("Bones").Add(new ViewSkeleton { Skeleton = skeleton });
        // The order follows the arm from shoulder to hand, so neighbours in the list are the two
        // ends of one bone. Measure relies on this order.
        _distances = _bones.Object.Add(new DistanceViewer { Transforms = [_bones["LeftUpperArm"], _bones["LeftLowerArm"], _bones["LeftHand"]] });
        var panel = new SceneObject("Screen").Add<Canvas>().AddPanel(Surface.Strip).Pin(Anchor.Top, y: Metrics.MarginY);
        _measured = panel.AddText("Not measured yet");
    }

    /// <summary>
    /// Switches the mesh renderers and not the object, so the skeleton and its animation stay in
    /// place. Meshes on inactive objects are included, so none reappears in the wrong state later.
    /// </summary>
    private void ShowBody(bool isShown)
    {
        foreach (var mesh in _samuel.Object.FindAllInChildren<SkinnedMeshRenderer>(inactive: true))
            mesh.Enabled = isShown;
    }

    /// <summary>
    /// Leaves off the last entry of Distances and joins the others: 0.284 and 0.251 come out as
    /// "0.28 m and 0.25 m". The invariant culture keeps the decimal point whatever the computer's
    /// language.
    /// </summary>
    private void Measure() => _measured.Value = string.Join(
        " and ", _distances.Distances.SkipLast(1).Select(static metres => metres.ToString("0.00 m", CultureInfo.InvariantCulture)));
}

/// <summary>
/// The film mode gets the canvas and the menu panel as objects, so that it has something to hide,
/// and a camera apart from the learner's.
/// </summary>
public sealed class FilmScene : ApplicationScene
{
    private DebugFilmMode _film = null!;

    public override string Name => "film";

    public override string About => "Clean pictures from a camera of their own, into the folder of temporary files.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Nearer", () => _film.FilmCamera.CaptureCamera!.FieldOfView = 25),
        new("Take a picture", TakePicture),
        new("From the beginning", () =>
        {
            _film.ResetPosition();
            _film.ResetZoom();
        }),
        new("Menus on or off", () => _film.ToggleMenus()),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        Guests.Seat("samuel", world.Scenes.FindObject("Seat2")!);
        var screen = new SceneObject("Screen").Add<Canvas>();
        var menus = screen.AddPanel(Surface.Strip).Pin(Anchor.Top, y: Metrics.MarginY);
        menus.Object.Add(new PlatformSpecificText { TextComponent = menus.AddText(""), QuestCopy = "A menu that is in the way" });
        // Disabled, so it takes no part in the ordinary drawing. The film mode and the screenshot
        // component sit on this same object.
        var camera = new SceneObject("Film camera").Add(new Camera { Enabled = false });
        // CaptureCamera isn't set here, yet the "Nearer" step uses it without a null check, so the
        // screenshot component must have it by then.
        _film = camera.Object.Add(new DebugFilmMode
        {
            OverlayCanvas = screen.Object,
            SequencerObj = menus.Object,
            FilmCamera = camera.Object.Add(new SimpleCameraScreenshot
            {
                ScreenshotFormats = new(new ScreenshotOutputFormats.Format { Resolution = new Vector2(1920, 1080) }),
            }),
            Folder = Path.GetTempPath(),
        });
    }

    private void TakePicture()
    {
        if (World.Current.Services.Find<Renderer>() is not null) // Nothing is drawn without a window.
            _film.TakeScreenshot();
    }
}

/// <summary>
/// The last call in the chain of BuildParts returns the new component itself, and the only step
/// calls it directly.
/// </summary>
public sealed class TextsAgainScene : ApplicationScene
{
    private iLocUpdating _texts = null!;

    public override string Name => "texts-again";

    public override string About => "Change ilocTestString in content/terms/diagnostics, and read it again.";

    public override IReadOnlyList<DemoStep> Steps => [new("Read the texts again", () => _texts.UpdateiLoc())];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        _texts = new SceneObject("Screen").Add<Canvas>().AddPanel(Surface.Dialog).Pin(Anchor.Centre).AddChild<iLocUpdating>();
    }
}
