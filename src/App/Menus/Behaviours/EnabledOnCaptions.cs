namespace Mirevo.Menus.Behaviours;

/// <summary>Its object is only there for learners who read captions.</summary>
public sealed class EnabledOnCaptions : Component
{
    protected override void OnCreate() => Object.ActiveSelf = AppSettings.CaptionsEnabled;
}
