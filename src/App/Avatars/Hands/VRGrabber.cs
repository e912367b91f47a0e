/*
 * Turns grip pressure into taking, carrying and throwing. Trigger callbacks gather candidates
 * while the volumes are on, and PhysicsStep watches the grip cross two thresholds to call
 * GrabBegin or GrabEnd. GrabBegin picks the nearest candidate, switches the volumes off and stores
 * the thing's offset in the hand's own frame, from which MoveGrabbedObject places it again in each
 * physics step and each LateUpdate. Letting go runs through Release, which hands the thing its
 * velocities, and the volumes then come back on.
 */
using Mirevo.Controls;
using Mirevo.Engine.Physics;

namespace Mirevo.Avatars.Hands;

/// <summary>Lets a hand take what is in its volumes while the grip is pressed, carry it and throw it.</summary>
public class VRGrabber(HandType hand) : Component
{
    /// <summary>
    /// Counts the colliders that entered, per thing, and is emptied whenever the volumes go off.
    /// </summary>
    private readonly Dictionary<VRGrabbable, int> _grabCandidates = [];
    /// <summary>
    /// Fed once a frame in LateUpdate; its velocities become the throw.
    /// </summary>
    private readonly HandMotion _motion = new();
    private IReadOnlyList<Collider> _grabVolumes = [];
    private bool _isGrabVolumeEnabled = true;
    private float _previousFlex;
    private Vector3 _grabbedObjectPosOff;
    private Quaternion _grabbedObjectRotOff;

    public HandType Hand => hand;

    /// <summary>How far the grip has to go to take something, and back to let go.</summary>
    public float GrabBeginValue { get; init; } = 0.55f;

    public float GrabEndValue { get; init; } = 0.35f;

    /// <summary>The point that grabs; by default the hand's own place.</summary>
    public Transform? GripTransform { get; init; }

    /// <summary>Whose collider held things pass through; null for nobody.</summary>
    public SceneObject? Player { get; init; }

    public VRGrabbable? GrabbedObject { get; private set; }

    /// <summary>The way of the hand over one physics step.</summary>
    public Vector3 Velocity => _motion.Velocity * World.Clock.FixedStep;

    private Transform Grip => GripTransform ?? Transform;

    /// <summary>Lets go, if it is this.</summary>
    public void ForceRelease(VRGrabbable grabbable)
    {
        // A thing that the other hand has since taken must not make this one drop what it holds
        // now.
        if (GrabbedObject == grabbable)
            GrabEnd();
    }

    public void GrabEnd()
    {
        Release(_motion.Velocity, _motion.AngularVelocity);
        GrabVolumeEnable(true);
    }

    protected override void OnCreate() =>
        _grabVolumes = [.. Object.FindAllInChildren<Collider>(inactive: true).Where(static collider => collider.IsTrigger)];

    /// <summary>
    /// Without this the thing would stay kinematic and keep pointing to a grabber that is gone.
    /// </summary>
    protected override void OnDestroy()
    {
        if (GrabbedObject is not null)
            GrabEnd();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        // A thing with two colliders enters twice, so its count goes from 1 to 2 and it is still
        // one candidate.
        if (_isGrabVolumeEnabled && other.Object.FindInParents<VRGrabbable>() is { } thing)
            _grabCandidates[thing] = _grabCandidates.GetValueOrDefault(thing) + 1;
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.FindInParents<VRGrabbable>() is not { } thing || !_grabCandidates.TryGetValue(thing, out int count))
            return;
        if (count - 1 > 1)
            _grabCandidates[thing] = count - 1;
        else
            _grabCandidates.Remove(thing);
    }

    /// <summary>What is held must not lag behind the hand: physics has fewer steps than there are frames.</summary>
    protected override void LateUpdate()
    {
        _motion.Add(World.Clock.Time, Transform.Position, Transform.Rotation);
        MoveGrabbedObject(Transform.Position, Transform.Rotation);
    }

    protected override void PhysicsStep()
    {
        MoveGrabbedObject(Transform.Position, Transform.Rotation);
        if (MVInput.Current is not { } input)
            return;
        // Comparing with the step before makes each threshold act once per crossing. With the
        // defaults, going from 0.3 to 0.6 takes, easing to 0.4 still holds, and 0.35 lets go; the
        // gap keeps a trembling grip from dropping things. Without input the method has already
        // returned, so what is held stays held.
        float before = _previousFlex;
        _previousFlex = input.GetScalar(ButtonType.Grip, hand);
        if (_previousFlex >= GrabBeginValue && before < GrabBeginValue)
            GrabBegin();
        else if (_previousFlex <= GrabEndValue && before > GrabEndValue)
            GrabEnd();
    }

    protected virtual void GrabBegin()
    {
        // Has to come before the volumes go off, as that clears the candidates.
        var nearest = FindNearest();
        GrabVolumeEnable(false);
        // With nothing in reach the volumes still stay off until the grip opens, so a closed hand
        // does not collect what it sweeps through.
        if (nearest is not var (thing, point))
            return;
        // The other hand lets go first: its release ends in the thing's GrabEnd, which clears
        // GrabbedBy and would wipe out this grab if it ran later.
        thing.GrabbedBy?.OffhandGrabbed(thing);
        GrabbedObject = thing;
        thing.GrabBegin(this, point);
        // Reads where the thing is now, so it must precede the first move.
        KeepOffsets(thing);
        MoveGrabbedObject(Transform.Position, Transform.Rotation);
        SetPlayerIgnoresCollision(thing, ignores: true);
    }

    protected virtual void MoveGrabbedObject(Vector3 pos, Quaternion rot) =>
        GrabbedObject?.Transform.Place(pos + Vector3.Transform(_grabbedObjectPosOff, rot), Quaternion.Normalize(rot * _grabbedObjectRotOff));

    protected virtual void GrabVolumeEnable(bool enabled)
    {
        if (enabled == _isGrabVolumeEnabled)
            return;
        _isGrabVolumeEnabled = enabled;
        foreach (var volume in _grabVolumes)
            volume.Enabled = enabled;
        // The next time the volumes come on, counting starts from nothing.
        if (!enabled)
            _grabCandidates.Clear();
    }

    /// <summary>The other hand takes it.</summary>
    protected virtual void OffhandGrabbed(VRGrabbable grabbable)
    {
        if (GrabbedObject != grabbable)
            return;
        // No throw, since the taking hand makes the thing kinematic right afterwards. This hand
        // can gather candidates again, but takes one only once its grip has opened and closed
        // anew.
        Release(Vector3.Zero, Vector3.Zero);
        GrabVolumeEnable(true);
    }

    private (VRGrabbable Thing, Collider Point)? FindNearest()
    {
        (VRGrabbable, Collider)? nearest = null;
        float shortest = float.MaxValue;
        foreach (var thing in _grabCandidates.Keys.Where(static thing => thing.Exists() && (!thing.IsGrabbed || thing.AllowOffhandGrab)))
        {
            foreach (var point in thing.Points)
            {
                var bounds = point.Bounds;
                // Clamping gives the point of the box closest to the grip: for a box from 0 to 1
                // on each axis and a grip at (2, 0.5, 0.5) that is (1, 0.5, 0.5), squared distance
                // 1. Inside the box it is 0, and on a tie the first one found stays. Squares are
                // enough for comparing.
                float distance = Vector3.DistanceSquared(Grip.Position, Vector3.Clamp(Grip.Position, bounds.Min, bounds.Max));
                if (distance < shortest)
                    (nearest, shortest) = ((thing, point), distance);
            }
        }
        return nearest;
    }

    private void KeepOffsets(VRGrabbable thing)
    {
        // For a unit rotation the conjugate is the inverse, so it takes world directions into the
        // hand's frame. A thing 0.2 ahead of an unturned hand gets the offset (0, 0, 0.2) and
        // keeps it however the hand moves.
        var back = Quaternion.Conjugate(Transform.Rotation);
        var (grip, gripTurn) = (Vector3.Transform(Grip.Position - Transform.Position, back), back * Grip.Rotation);
        var snap = thing.SnapOffset?.Position ?? Vector3.Zero;
        // The offset is made for the right hand, so the left one mirrors it: 0.03 becomes -0.03.
        if (hand == HandType.Left)
            snap.X = -snap.X;
        _grabbedObjectPosOff = thing.SnapPosition ? grip + snap : Vector3.Transform(thing.Transform.Position - Transform.Position, back);
        _grabbedObjectRotOff = thing.SnapOrientation
            ? (thing.SnapOffset?.Rotation ?? Quaternion.Identity) * gripTurn
            : back * thing.Transform.Rotation;
    }

    private void Release(Vector3 linearVelocity, Vector3 angularVelocity)
    {
        if (GrabbedObject is not { } thing)
            return;
        // Cleared before the thing is told, so that a ForceRelease from within its GrabEnd finds
        // nothing left to release.
        GrabbedObject = null;
        thing.GrabEnd(linearVelocity, angularVelocity);
        SetPlayerIgnoresCollision(thing, ignores: false);
    }

    private void SetPlayerIgnoresCollision(VRGrabbable thing, bool ignores)
    {
        if (Player.Exists())
            PhysicsSpace.Of(World).IgnoreContacts(Player, thing.Object, ignores);
    }
}
