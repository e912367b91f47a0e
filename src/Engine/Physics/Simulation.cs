/*
 * Mirrors the scene's bodies and solid convex colliders into a Jitter2 world and steps it. Each
 * step brings the list of solids up to date, feeds them the state of their objects, runs the
 * solver, writes the results back and only then tells objects of their contacts. Collecting goes
 * by a step number: solids and parts that do not carry the current one are dropped.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Physics;

/// <summary>Moves the bodies that fall and fly. It exists only while there are some.</summary>
internal sealed class Simulation(World world, List<Collider> colliders, List<RigidBody> bodies) : IBroadPhaseFilter, IDisposable
{
    /// <summary>
    /// Holds owners' objects: the one with the body, or with a lone collider. The object of a
    /// collider that a body above it moves matches nothing here.
    /// </summary>
    private readonly HashSet<(SceneObject One, SceneObject Other)> _ignored = [];
    private readonly Dictionary<Component, Solid> _solids = [];
    private readonly List<(Solid One, Solid Other, float Speed)> _contacts = [];
    private Jitter2.World? _space;
    private long _step;

    public void Step()
    {
        // Kinematic bodies alone have nothing to push, so the whole space goes; a later step
        // builds it anew from the lists.
        if (!bodies.Exists(static body => !body.IsKinematic))
        {
            Dispose();
            return;
        }
        // Two halves: the solver wants steps below 1/60 s.
        _space ??= new Jitter2.World { SubstepCount = 2, BroadPhaseFilter = this };
        _step++;
        Collect(_space);
        float seconds = world.Clock.FixedStep;
        foreach (var solid in _solids.Values)
            solid.Enter(seconds);
        _space.Step(seconds, multiThread: false);
        foreach (var solid in _solids.Values)
            solid.Leave();
        // Comes after Leave, so that hooks find the objects where the solver brought them.
        TellContacts();
    }

    public void Ignore(SceneObject one, SceneObject other, bool ignores)
    {
        // Each call also clears out pairs with an object that is gone, or the set would hold on to
        // them.
        _ignored.RemoveWhere(static pair => !pair.One.Exists() || !pair.Other.Exists());
        if (ignores)
            _ignored.Add((one, other));
        else
            _ignored.Remove((one, other));
    }

    /// <inheritdoc/>
    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        if (_ignored.Count == 0 || ObjectOf(proxyA) is not { } one || ObjectOf(proxyB) is not { } other)
            return true;
        // The tree may name either one first, so both orders are looked up.
        return !_ignored.Contains((one, other)) && !_ignored.Contains((other, one));
    }

    public void Dispose()
    {
        _solids.Clear();
        _space?.Dispose();
        _space = null;
    }

    private void Collect(Jitter2.World space)
    {
        foreach (var body in bodies)
            SolidOf(body, space);
        foreach (var collider in colliders)
        {
            if (collider is ConvexCollider { IsTrigger: false } convex)
                SolidOf((Component?)convex.Body ?? convex, space).Take(convex, _step);
        }
        // What lacks this step's number owns nothing any more: it is gone, or a lone collider that
        // now belongs to a body. A Dictionary allows removal while it is looped over.
        foreach (var (owner, solid) in _solids)
        {
            if (solid.Seen == _step)
                solid.DropPartsBefore(_step);
            else if (_solids.Remove(owner))
                space.Remove(solid.Simulated);
        }
    }

    private Solid SolidOf(Component owner, Jitter2.World space)
    {
        if (!_solids.TryGetValue(owner, out var solid))
        {
            var simulated = space.CreateRigidBody();
            simulated.BeginCollide += Note;
            _solids[owner] = solid = new Solid(owner, simulated);
        }
        solid.Seen = _step;
        return solid;
    }

    /// <summary>Hears of each contact from both sides and for each of their colliders; one note is enough.</summary>
    private void Note(Arbiter arbiter)
    {
        var (one, other) = ((Solid)arbiter.Body1.Tag!, (Solid)arbiter.Body2.Tag!);
        // This runs within the solver's step, so it only takes notes. The speed is the length of
        // the difference: 3 m/s against -2 m/s on one axis gives 5.
        if (!_contacts.Exists(contact => contact.One == one && contact.Other == other))
            _contacts.Add((one, other, Vector3.Distance(one.Velocity, other.Velocity)));
    }

    private void TellContacts()
    {
        foreach (var (one, other, speed) in _contacts)
        {
            Tell(one, other, speed);
            Tell(other, one, speed);
        }
        _contacts.Clear();
    }

    private static SceneObject? ObjectOf(IDynamicTreeProxy proxy) =>
        (proxy as RigidBodyShape)?.RigidBody?.Tag is Solid solid ? solid.Owner.Object : null;

    private static void Tell(Solid solid, Solid other, float speed)
    {
        // An earlier hook may have destroyed either one, so both are checked before each telling.
        if (solid.Owner.Exists() && other.Owner.Exists())
            solid.Owner.Object.Tell(component => component.CallContact(new Contact(other.Owner.Object, speed)));
    }
}
