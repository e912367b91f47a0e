using Mirevo.Engine.Physics;

namespace Mirevo.Avatars.Hands;

/// <summary>Something that learners pick up, hand over and throw. It needs a <see cref="RigidBody"/>.</summary>
public class VRGrabbable : Component
{
    private bool _grabbedKinematic;

    /// <summary>The other hand may take it over.</summary>
    public bool AllowOffhandGrab { get; init; } = true;

    /// <summary>It jumps into the hand, in place of staying as it is to it.</summary>
    public bool SnapPosition { get; init; }

    public bool SnapOrientation { get; init; }

    /// <summary>Where in the hand it jumps to, made for the right one.</summary>
    public Transform? SnapOffset { get; init; }

    /// <summary>Where one can take it; by default its own collider. Give it only one collider.</summary>
    public IReadOnlyList<Collider> GrabPoints { get; init; } = [];

    public VRGrabber? GrabbedBy { get; private set; }

    public Collider? GrabbedCollider { get; private set; }

    public bool IsGrabbed => GrabbedBy is not null;

    private RigidBody Body => Object.Get<RigidBody>();

    public virtual void GrabBegin(VRGrabber grabber, Collider grabPoint)
    {
        (GrabbedBy, GrabbedCollider) = (grabber, grabPoint);
        Body.IsKinematic = true;
    }

    /// <param name="linearVelocity">Metres a second.</param>
    /// <param name="angularVelocity">Radians a second around each axis.</param>
    public virtual void GrabEnd(Vector3 linearVelocity, Vector3 angularVelocity)
    {
        Body.IsKinematic = _grabbedKinematic;
        (Body.Velocity, Body.AngularVelocity) = (linearVelocity, angularVelocity);
        (GrabbedBy, GrabbedCollider) = (null, null);
    }

    internal IReadOnlyList<Collider> Points { get; private set; } = [];

    protected override void OnCreate()
    {
        Points = GrabPoints.Count > 0 ? GrabPoints : [Object.Find<Collider>() ?? throw new ArgumentException(
            "Grabbables cannot have zero grab points and no collider -- please add a grab point or collider.")];
        _grabbedKinematic = Body.IsKinematic;
    }

    protected override void OnDestroy() => GrabbedBy?.ForceRelease(this);
}
