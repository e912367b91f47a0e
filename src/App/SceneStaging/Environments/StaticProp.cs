namespace Mirevo.SceneStaging.Environments;

/// <summary>Marks a thing of the room that is only there when a staging asks for it, and then always at the same place.</summary>
public sealed class StaticProp : Component;
