using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;

namespace Mirevo.SceneBrowser.People;

public sealed class HallScene : DemoScene
{
    private static readonly string[] _people = ["clara", "otto", "nadia", "idris", "ben", "june", "leo", "ola"];
    private static readonly string[] _poses = ["sit_idle", "sit_listen", "sit_engaged_idle", "sit_defensive_idle", "sit_unengaged_idle"];

    public override string Name => "hall";

    public override string About => "An audience of 28 who watch you";

    public override void Build(World world)
    {
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/auditorium.glb")).Instantiate();
        var eyes = new SceneObject("Eyes", room) { Tag = Camera.MainTag };
        eyes.Transform.Position = new Vector3(0, 1.6f, 1.6f);
        eyes.Transform.LocalEulerAngles = new Vector3(8, 180, 0);
        eyes.Add<Camera>().FieldOfView = 50;
        var models = _people.Select(static name => ModelFile.Load(ContentFolder.PathOf($"people/light/{name}.glb"))).ToList();
        for (int i = 0; i < 28; i++)
        {
            var guest = new Guest(models[(i + i / 7 * 4) % models.Count], room.GetChild($"Seat{i + 1}"), eyes.Transform);
            var pose = guest.Player.Play(_poses[i * 3 % _poses.Length]);
            pose.Time = i * 1.7f % pose.Length;
        }
    }
}
