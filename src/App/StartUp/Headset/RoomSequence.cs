using Mirevo.SceneStaging.Rig;
using Mirevo.StepGraph;

namespace Mirevo.StartUp.Headset;

/// <summary>A step that puts things into the room before the learner. They go with it.</summary>
public abstract class RoomSequence : Sequence
{
    private readonly List<SceneObject> _things = [];

    protected static PlayerRig Rig => PlayerRigManager.Instance!.ActiveRig;

    /// <summary>An object where the learner's eyes are when they sit straight, looking to the front.</summary>
    protected SceneObject AddToRoom(string name)
    {
        var thing = new SceneObject(name);
        thing.Transform.Place(Rig.RootTransform.Position, Rig.RootTransform.Rotation);
        _things.Add(thing);
        return thing;
    }

    protected override void OnDestroy()
    {
        foreach (var thing in _things.Where(static thing => thing.Exists()))
            thing.Destroy();
    }
}
