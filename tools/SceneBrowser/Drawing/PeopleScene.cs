/*
 * Loads the room and three people straight from their model files, without avatars or animation,
 * so that they stand exactly as the files have them. Build also places the main camera, which
 * looks at the row from the front.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;

namespace Mirevo.SceneBrowser.Drawing;

public sealed class PeopleScene : DemoScene
{
    public override string Name => "people-at-rest";

    public override string About => "Three people as their files have them";

    public override void Build(World world)
    {
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        string[] names = ["anna", "samuel", "mei"];
        for (int i = 0; i < names.Length; i++)
        {
            var person = ModelFile.Load(ContentFolder.PathOf($"people/{names[i]}.glb")).Instantiate();
            // Gives x 1, 0 and -1 for anna, samuel and mei. A fourth name would stand at -2.
            person.Transform.Position = new Vector3(1 - i, 0, -1.2f);
        }
        var eyes = new SceneObject("Eyes") { Tag = Camera.MainTag };
        eyes.Transform.Position = new Vector3(0, 1.3f, 1.5f);
        eyes.Transform.LookAt(new Vector3(0, 1.2f, 0));
        eyes.Add<Camera>().FieldOfView = 36;
    }
}
