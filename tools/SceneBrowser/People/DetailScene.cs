/*
 * Lines up five copies of one person at growing distances, each with a fine and a light model to
 * switch between. The steps change the detail bias of the whole world, which shows the switch
 * without moving the camera.
 */
using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;

namespace Mirevo.SceneBrowser.People;

public sealed class DetailScene : DemoScene
{
    private World _world = null!;

    public override string Name => "detail";

    public override string About => "The farther away people are, the fewer triangles they have.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Finer", () => DetailLevels.SetBias(_world, 4)),
        new("Coarser", () => DetailLevels.SetBias(_world, 0.25f)),
        new("As usual", () => DetailLevels.SetBias(_world, 1)),
    ];

    public override void Build(World world)
    {
        _world = world;
        var eyes = new SceneObject("Eyes") { Tag = Camera.MainTag };
        eyes.Transform.Position = new Vector3(0, 1.4f, 0);
        eyes.Add<Camera>().FieldOfView = 45;
        // Both files are loaded once and instantiated for each person.
        var fine = ModelFile.Load(ContentFolder.PathOf("people/kofi.glb"));
        var light = ModelFile.Load(ContentFolder.PathOf("people/light/kofi.glb"));
        for (int i = 0; i < 5; i++)
        {
            var person = fine.Instantiate();
            float distance = 2.5f + 1.5f * i;
            // Distances run from 2.5 to 8.5. The sideways share grows with i, so x goes from -1.4
            // through 0 for the third person to 4.76, and nobody hides another.
            person.Transform.Place(new Vector3(distance * (0.28f * i - 0.56f), 0, distance), Angles.FromEuler(0, 180, 0));
            // Different start times keep the five from moving in step.
            person.Get<AnimationPlayer>().Play("stand_idle").Time = i;
            var near = person.FindAllInChildren<MeshRenderer>();
            // Sits on the same skeleton, so one animation moves both models and the pose holds
            // when they switch.
            var far = light.InstantiateOn(person.Get<Skeleton>()).FindAllInChildren<MeshRenderer>();
            person.Add(new DetailLevels(1.8f, new DetailLevel(0.5f, near), new DetailLevel(0.05f, far)));
        }
    }
}
