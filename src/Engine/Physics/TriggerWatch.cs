/*
 * Compares convex colliders after each simulation step and tells both sides of a pair when an
 * overlap with a trigger begins or ends. Compare fills the set of current pairs, and its
 * difference from the previous set gives the enters and exits. A collider that leaves the shared
 * list drops out of the pairs, so its exit is told on the next step.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Physics;

/// <summary>Tells objects when something with a body enters or leaves a trigger volume.</summary>
internal sealed class TriggerWatch(List<Collider> colliders)
{
    private readonly List<Shape> _shapes = [];
    private HashSet<(ConvexCollider One, ConvexCollider Other)> _inside = [];
    private HashSet<(ConvexCollider One, ConvexCollider Other)> _wasInside = [];

    public void Step()
    {
        (_wasInside, _inside) = (_inside, _wasInside);
        // After the swap this still holds the pairs from two steps ago.
        _inside.Clear();
        // Finishes with the collider list before any hook runs, as hooks may add or remove
        // colliders.
        Compare();
        foreach (var pair in _inside)
        {
            if (!_wasInside.Contains(pair))
                Tell(pair, static (component, other) => component.CallTriggerEnter(other));
        }
        foreach (var pair in _wasInside)
        {
            if (!_inside.Contains(pair))
                Tell(pair, static (component, other) => component.CallTriggerExit(other));
        }
    }

    private static void Tell((ConvexCollider One, ConvexCollider Other) pair, Action<Component, Collider> hook)
    {
        Tell(pair.One, pair.Other, hook);
        Tell(pair.Other, pair.One, hook);
    }

    private static void Tell(Collider collider, Collider other, Action<Component, Collider> hook)
    {
        if (!collider.Exists())
            return;
        collider.Object.Tell(component => hook(component, other));
        // A body further up hears of it too; one on the collider's own object has just been told.
        if (collider.Body is { } body && body.Object != collider.Object)
            body.Object.Tell(component => hook(component, other));
    }

    private void Compare()
    {
        _shapes.Clear();
        foreach (var collider in colliders)
        {
            // The "var" pattern matches null as well: it only keeps the body, so that the search
            // upwards runs once for each collider.
            if (collider is ConvexCollider convex && convex.Body is var body && (convex.IsTrigger || body is not null))
                _shapes.Add(new Shape(convex, body, convex.Bounds));
        }
        for (int i = 0; i < _shapes.Count; i++)
        {
            // Starting after i gives each pair once, and nothing is paired with itself.
            for (int j = i + 1; j < _shapes.Count; j++)
            {
                if (_shapes[i].Meets(_shapes[j]))
                    _inside.Add((_shapes[i].Collider, _shapes[j].Collider));
            }
        }
    }

    private readonly record struct Shape(ConvexCollider Collider, RigidBody? Body, Bounds Bounds)
    {
        /// <summary>
        /// Goes from cheap to costly, with the exact overlap last. Two lone colliders both have a
        /// null body and so never meet, while a lone trigger and a hand with a body do.
        /// </summary>
        public bool Meets(in Shape other) =>
            (Collider.IsTrigger || other.Collider.IsTrigger)
            && Body != other.Body // Neither two parts of one body nor two things that both stay.
            && Bounds.Touches(other.Bounds)
            && Collider.Overlaps(other.Collider);
    }
}
