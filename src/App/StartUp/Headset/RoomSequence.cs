using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Rig;
using Mirevo.StepGraph;

namespace Mirevo.StartUp.Headset;

/// <summary>A step that puts things into the room before the learner. They go with it.</summary>
public abstract class RoomSequence : Sequence
{
    /// <summary>Seconds.</summary>
    private const float TimeToTry = 20;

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

    /// <summary>Later there is a button that leads on: not everybody can stretch out their arms.</summary>
    protected void OfferToSkip() => StartRoutine(OfferToSkipCR());

    protected override void OnDestroy()
    {
        foreach (var thing in _things.Where(static thing => thing.Exists()))
            thing.Destroy();
    }

    private IEnumerator OfferToSkipCR()
    {
        yield return Wait.Seconds(TimeToTry);
        Object.Box().AddButton(Localisation.GetText("steps/skip"), RequestSkip, icon: "skip_next").Pin(Anchor.Bottom, y: Metrics.MarginY);
    }
}
