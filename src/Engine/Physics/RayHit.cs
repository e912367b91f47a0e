namespace Mirevo.Engine.Physics;

/// <summary>Where a ray met something.</summary>
/// <param name="Normal">Points away from the surface, to the side that the ray came from.</param>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
