namespace Mirevo.Menus.Behaviours;

/// <summary>Shows its object only while a setting is on.</summary>
public sealed class ConfigModeGameObjectActivator : Component
{
    public required string Key { get; init; }

    /// <summary>Only while it is off.</summary>
    public bool Reverse { get; init; }

    public void Reset() => Object.ActiveSelf = ConfigManager.GetBool(Key) != Reverse;

    // It goes on listening while the object is hidden, or nothing would bring that back.
    protected override void OnCreate() => ConfigManager.OnChange += Reset;

    protected override void OnStart() => Reset();

    protected override void OnDestroy() => ConfigManager.OnChange -= Reset;
}
