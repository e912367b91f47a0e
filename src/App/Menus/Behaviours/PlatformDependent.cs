using Mirevo.Sessions.Reporting;

namespace Mirevo.Menus.Behaviours;

/// <summary>Is only there on some devices, or only with the maker's own backend.</summary>
public sealed class PlatformDependent : Component
{
    private const string MRXREPORTING_HANDLER_NAME = "mirevo";

    public enum Platform
    {
        VR,
        NoVR,
        Any,
        MobileOnly,
    }

    public Platform DisplayOnPlatform { get; init; }

    /// <summary>Asks for the backend in place of the device.</summary>
    public bool OnMirevoCloudServicesOnly { get; init; }

    /// <summary>Switches the children and leaves the object as it is.</summary>
    public bool ChildrenOnly { get; init; }

    protected override void OnStart()
    {
        bool shows = OnMirevoCloudServicesOnly
            ? ReportingManager.HasHandler(MRXREPORTING_HANDLER_NAME)
            : IsDisplayedHere();
        if (!ChildrenOnly)
            Object.ActiveSelf = shows;
        else
            Object.Children.ToList().ForEach(child => child.ActiveSelf = shows);
    }

    private bool IsDisplayedHere() => DisplayOnPlatform switch
    {
        Platform.VR => AppSettings.Features.VR,
        Platform.NoVR => !AppSettings.Features.VR,
        Platform.MobileOnly => AppSettings.Platform is Platforms.IOS or Platforms.ANDROID,
        _ => true,
    };
}
