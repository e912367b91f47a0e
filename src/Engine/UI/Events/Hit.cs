using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI.Events;

/// <summary>What lies under a pointer, and where on its canvas.</summary>
internal readonly record struct Hit(Canvas? Canvas, SceneObject? Item, Vector2 Point);
