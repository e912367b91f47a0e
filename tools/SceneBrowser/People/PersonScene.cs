using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;

namespace Mirevo.SceneBrowser.People;

public sealed class PersonScene : DemoScene
{
    /// <summary>Of one's own head, which one's own eyes do not see.</summary>
    private const int HeadLayer = 20;

    private SceneObject _ines = null!;
    private Camera _camera = null!;
    private SceneObject? _outfit;

    public override string Name => "person";

    public override string About => "Somebody who moves, changes clothes, and lends you her eyes.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Wave", () => Play("stand_wave")),
        new("Present", () => Play("stand_present")),
        new("Suit", () => Wear("business_suit")),
        new("Shirt", () => Wear("casual_shirt")),
        new("Through her eyes", LendEyes),
    ];

    public override void Build(World world)
    {
        _ines = Load("people/ines").Instantiate();
        _ines.Get<AnimationPlayer>().Play("stand_idle");
        foreach (string part in new[] { "Face", "Head" })
            _ines.GetChild(part).Layer = HeadLayer;
        var eyes = new SceneObject("Eyes") { Tag = Camera.MainTag };
        eyes.Transform.Place(new Vector3(0.4f, 1.3f, 2.4f), Angles.FromEuler(6, 190, 0));
        _camera = eyes.Add<Camera>();
        _camera.FieldOfView = 48;
    }

    private static Model Load(string name) => ModelFile.Load(ContentFolder.PathOf($"{name}.glb"));

    private void Play(string clip)
    {
        var player = _ines.Get<AnimationPlayer>();
        player.Play(clip).WhenEnded = () => player.Play("stand_idle");
    }

    private void Wear(string outfit)
    {
        _outfit?.Destroy();
        _outfit = Load($"people/outfits/ines/{outfit}").InstantiateOn(_ines.Get<Skeleton>());
        _ines.GetChild("Body").ActiveSelf = false;
    }

    private void LendEyes()
    {
        var eye = _ines.Get<Skeleton>()["LeftEye"];
        _camera.Object.Add(new BoneAnchor(eye) { Turn = Angles.FromEuler(65, 0, 0) });
        _camera.LayerMask &= ~(1u << HeadLayer);
        _camera.FieldOfView = 90;
    }
}
