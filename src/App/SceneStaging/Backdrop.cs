using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging;

/// <summary>The room behind the menus, until a unit brings its own, and whoever welcomes the learner there.</summary>
public sealed class Backdrop : Singleton<Backdrop>
{
    private static readonly Vector3 _greeterPlace = new(-0.75f, 0, 1.25f);

    private bool _greets;

    /// <summary>Somebody stands on the right and waves; panels belong on the left then.</summary>
    public bool Greets
    {
        get => _greets;
        set
        {
            if (_greets == value)
                return;
            _greets = value;
            if (value)
                Load("people/lena", Welcome).Forget("Loading who welcomes the learner");
            else
                Object.FindChild("lena")?.Destroy();
        }
    }

    protected override void OnStart()
    {
        if (Camera.Main is { } view)
        {
            view.Transform.Place(new Vector3(1.9f, 1.25f, 0.25f), Angles.FromEuler(2, 270, 0));
            view.FieldOfView = 46;
        }
        Load("rooms/meeting_room", static _ => { }).Forget("Loading the room behind the menus");
    }

    private static void Welcome(SceneObject greeter)
    {
        greeter.Transform.Place(_greeterPlace, Angles.FromEuler(0, 112, 0));
        var player = greeter.Get<AnimationPlayer>();
        greeter.GetChild("Face").Get<SkinnedMeshRenderer>().Shapes.Set("mouthSmile", 60);
        player.Play("stand_wave").WhenEnded = () => player.Play("stand_idle");
    }

    /// <summary>Nothing to do without a picture, as in tests.</summary>
    private async Task Load(string model, Action<SceneObject> place)
    {
        if (World.Services.Find<Renderer>() is null)
            return;
        var loaded = await ModelFile.LoadAsync(ContentFolder.PathOf($"{model}.glb"));
        if (!this.Exists())
            return;
        var instance = loaded.Instantiate(Object);
        instance.Name = Path.GetFileName(model);
        place(instance);
    }
}
