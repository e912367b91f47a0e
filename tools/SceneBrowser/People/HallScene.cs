using Mirevo.Avatars;
using Mirevo.Avatars.Faces;
using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.People;

namespace Mirevo.SceneBrowser.People;

public sealed class HallScene : ApplicationScene
{
    private static readonly (string Name, Gender Gender)[] _people =
    [
        ("clara", Gender.Female), ("otto", Gender.Male), ("nadia", Gender.Female), ("idris", Gender.Male),
        ("ben", Gender.Male), ("june", Gender.Female), ("leo", Gender.Male), ("ola", Gender.Female),
    ];

    private static readonly string[] _poses = ["sit_idle", "sit_listen", "sit_engaged_idle", "sit_defensive_idle", "sit_unengaged_idle"];

    public override string Name => "hall";

    public override string About => "An audience of 28 who watch you";

    protected override void BuildParts(World world)
    {
        var room = Guests.Enter("auditorium");
        var eyes = new SceneObject("Eyes", room) { Tag = Camera.MainTag };
        eyes.Transform.Position = new Vector3(0, 1.6f, 1.6f);
        eyes.Transform.LocalEulerAngles = new Vector3(8, 180, 0);
        eyes.Add<Camera>().FieldOfView = 50;
        var models = _people.Select(static person => ModelFile.Load(ContentFolder.PathOf($"people/light/{person.Name}.glb"))).ToList();
        for (int i = 0; i < 28; i++)
        {
            int who = (i + i / 7 * 4) % models.Count;
            var guest = models[who].Instantiate(room.GetChild($"Seat{i + 1}"));
            AvatarBody.Enliven(guest, _people[who].Gender);
            guest.Get<EyesAndHead>().LookAtTarget = eyes.Transform;
            var pose = guest.Get<AnimationPlayer>().Play(_poses[i * 3 % _poses.Length]);
            pose.Time = i * 1.7f % pose.Length;
        }
    }
}
