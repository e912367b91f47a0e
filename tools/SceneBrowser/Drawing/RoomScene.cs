using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;

namespace Mirevo.SceneBrowser.Drawing;

public sealed class RoomScene : DemoScene
{
    public override string Name => "room";

    public override string About => "The meeting room, seen from the learner's chair";

    public override void Build(World world)
    {
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        var eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        eyes.Add<Camera>();
    }
}
