using Mirevo.Engine.Drawing;
using Mirevo.Engine.Packs;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Packs;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging;

/// <summary>
/// A calm room far from everything, where the learner can be for a while. What plays stays where it is, and so does their view
/// of it.
/// </summary>
public sealed class QuietPlace : Component
{
    private static readonly AssetReference _model = new("rooms", "safe_space.glb");

    /// <summary>Where the learner is in the room.</summary>
    private const string Anchor = "SafeSpace";

    /// <summary>Metres from there up to the rig.</summary>
    private const float Height = 1;

    /// <summary>Nothing of a unit's room can be seen from here.</summary>
    private static readonly Vector3 _away = new(0, -500, 0);

    private SceneObject? _room;
    private IDisposable? _view;
    private (Vector3 Position, Quaternion Rotation) _before;

    private static PlayerRig Rig => PlayerRigManager.Instance!.ActiveRig;

    /// <summary>Without anything to draw it on, there is only the place.</summary>
    public async Task Load()
    {
        var model = World.Services.Find<Renderer>() is null ? null : await AddressablesManager.Current.LoadModelAsync(_model);
        if (!this.Exists() || _room is not null)
            return;
        _room = new SceneObject("Quiet place", Object.Scene);
        _room.Transform.Position = _away;
        model?.Instantiate(_room);
    }

    /// <summary>Takes the learner there at once; it has to be loaded.</summary>
    public void Enter()
    {
        var (root, place) = (Rig.RootTransform, (Scenegraph.Find(_room!, Anchor) ?? _room!).Transform);
        _before = (root.Position, root.Rotation);
        _view = Rig.CameraController?.LookAway();
        StepSequencer.Instance?.HideUI();
        root.Place(place.Position + Vector3.UnitY * Height, place.Rotation);
    }

    /// <summary>Brings the learner back.</summary>
    public void Leave()
    {
        Rig.RootTransform.Place(_before.Position, _before.Rotation);
        StepSequencer.Instance?.ShowUI();
        _view?.Dispose();
        _view = null;
        _room?.Destroy();
        _room = null;
    }
}
