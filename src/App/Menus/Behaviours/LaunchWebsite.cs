using Mirevo.Engine.Hosting;

namespace Mirevo.Menus.Behaviours;

/// <summary>Opens a web page in the system's browser.</summary>
public sealed class LaunchWebsite : Component
{
    public required string Url { get; init; }

    public void OpenURL() => World.Services.Find<WebBrowser>()?.Open(Url);
}
