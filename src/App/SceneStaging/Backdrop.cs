using Mirevo.Avatars;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Rig;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging;

/// <summary>
/// The room behind the menus, until a unit brings its own, and whoever welcomes the learner there. While nobody is in it
/// the room is drawn only once.
/// </summary>
public sealed class Backdrop : Singleton<Backdrop>
{
    private static readonly Vector3 _view = new(2.5f, 1.35f, 1.25f);
    private static readonly Vector3 _greeterPlace = new(0.2f, 0, 1.45f);

    private Avatar? _greeter;
    private bool _greets;

    /// <summary>Done when the room is there.</summary>
    public Task Loading { get; private set; } = Task.CompletedTask;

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
                Welcome().Forget("Loading who welcomes the learner");
            else
                _greeter?.Object.Destroy();
        }
    }

    /// <summary>Nothing in the learner's view moves.</summary>
    private bool IsStill => Loading.IsCompleted && !_greeter.Exists() && !AppSettings.Features.VR
        && StepSequencer.Instance is not { InsideContent: true };

    protected override void OnEnable()
    {
        if (PlayerRigManager.Instance?.ActiveRig is not { } rig)
            return;
        rig.CameraController?.ResetToDefault();
        rig.SetPositionRotation(_view, Angles.FromEuler(2, 256, 0), PlayerRig.ReferencePoint.Eye);
        rig.CameraController?.SetFOV(40, animate: false);
    }

    protected override void OnStart()
    {
        Loading = Furnish();
        Loading.Forget("Loading the room behind the menus");
    }

    protected override void LateUpdate() => Camera.Main?.IsStill = IsStill;

    protected override void OnDisable() => Camera.Main?.IsStill = false;

    private async Task Furnish() => (await Load(new("rooms", "meeting_room.glb")))?.Instantiate(Object);

    private async Task Welcome()
    {
        var person = await Load(new("people", "lena.glb"));
        await SharedAnimations.Current.EnsureFallbackAnimationSetsLoadedAsync();
        if (person is null || !Greets || _greeter.Exists())
            return; // The learner was quicker.
        _greeter = AvatarBody.Make(person, AvatarBank.Current.GetAvatarInfoByID("lena")!, "Lena", Object);
        _greeter.Transform.Place(_greeterPlace, Angles.FromEuler(0, 100, 0));
        _greeter.SetBodyStance(Stances.Stand_Neutral);
        _greeter.SetEmotionTo(Emotions.Happy);
        _greeter.LookAt(Camera.Main?.Transform);
        _greeter.Animate("wave");
    }

    /// <summary>Null when there is nothing to draw it on, as in tests, or when this is gone meanwhile.</summary>
    private async Task<Model?> Load(AssetReference reference)
    {
        if (World.Services.Find<Renderer>() is null)
            return null;
        var model = await KeptModels.Of(World).Load(reference);
        return this.Exists() ? model : null;
    }
}
