using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;

namespace Mirevo.SceneBrowser.People;

public sealed class MeetingScene : DemoScene
{
    public override string Name => "meeting";

    public override string About => "Three people at a table who look at you, breathe and blink";

    public override void Build(World world)
    {
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        var eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(0, 1.3f, -0.45f);
        eyes.Transform.LocalEulerAngles = new Vector3(8, 0, 0);
        eyes.Add<Camera>().FieldOfView = 43;
        string[] names = ["anna", "samuel", "mei"];
        for (int i = 0; i < names.Length; i++)
        {
            var person = ModelFile.Load(ContentFolder.PathOf($"people/{names[i]}.glb")).Instantiate(room.GetChild($"Seat{i + 1}"));
            person.Get<AnimationPlayer>().Play("sit_table_idle");
            person.Add(new LookAt { Target = eyes.Transform, Weight = 1 });
            person.Add(new LivelyFace(person.GetChild("Face").Get<SkinnedMeshRenderer>().Shapes));
        }
    }
}
