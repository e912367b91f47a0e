using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Physics;

/// <summary>Two things hit each other.</summary>
/// <param name="Other">The object with the other's body, or with its collider if it has none.</param>
/// <param name="Speed">How fast they met, in metres a second.</param>
public readonly record struct Contact(SceneObject Other, float Speed);
