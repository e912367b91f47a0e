using System.Runtime.CompilerServices;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Physics;

/// <summary>All shapes of a world: what a ray meets and what a volume touches.</summary>
public sealed class PhysicsSpace : IDisposable
{
    private readonly List<Collider> _colliders = [];
    private readonly List<RigidBody> _bodies = [];
    private readonly ConditionalWeakTable<Mesh, TriangleTree> _trees = [];
    private readonly TriggerWatch _triggers;
    private readonly Simulation _simulation;

    private PhysicsSpace(World world)
    {
        _triggers = new TriggerWatch(_colliders);
        _simulation = new Simulation(world, _colliders, _bodies);
        world.Phases.Physics += Step;
    }

    public static PhysicsSpace Of(World world) =>
        world.Services.Find<PhysicsSpace>() ?? world.Services.Add(new PhysicsSpace(world));

    /// <summary>The nearest thing that a ray meets.</summary>
    /// <param name="length">Metres; what lies beyond is not seen.</param>
    /// <param name="layers">A bit for each layer that counts.</param>
    public RayHit? Cast(Vector3 origin, Vector3 direction, float length = 1000, uint layers = Layers.MetByRays, bool triggers = false)
    {
        if (direction == Vector3.Zero)
            return null;
        var ray = new Ray(origin, Vector3.Normalize(direction));
        RayHit? nearest = null;
        foreach (var collider in _colliders)
        {
            if (!Counts(collider, layers, triggers) || !ray.Meets(collider.Bounds, length))
                continue;
            if (collider.Meets(ray, ref length, out var normal))
                nearest = new RayHit(collider, origin + ray.Direction * length, normal, length);
        }
        return nearest;
    }

    /// <summary>Lets two things pass through each other, or bump into each other again.</summary>
    public void IgnoreContacts(SceneObject one, SceneObject other, bool ignores) => _simulation.Ignore(one, other, ignores);

    public void Dispose() => _simulation.Dispose();

    internal void Add(Collider collider) => _colliders.Add(collider);

    internal void Remove(Collider collider) => _colliders.Remove(collider);

    internal void Add(RigidBody body) => _bodies.Add(body);

    internal void Remove(RigidBody body) => _bodies.Remove(body);

    internal TriangleTree TreeOf(Mesh mesh) => _trees.GetValue(mesh, static mesh => new TriangleTree(mesh));

    private static bool Counts(Collider collider, uint layers, bool triggers) =>
        (layers >> collider.Object.Layer & 1) != 0 && (triggers || !collider.IsTrigger);

    private void Step()
    {
        _simulation.Step();
        _triggers.Step();
    }
}
