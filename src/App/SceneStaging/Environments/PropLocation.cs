namespace Mirevo.SceneStaging.Environments;

/// <summary>A place where props can be put.</summary>
public class PropLocation : Component
{
    /// <summary>The name by which stagings ask for it.</summary>
    public virtual string GetPath() => Object.Name;
}
