/*
 * Prepares a world for speech by allowing voice recognition, filling in the loading screen, system
 * popups and local backend where they are missing, and starting the backend's connection.
 */
using Mirevo.Backend;
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Voice;

/// <summary>The services that speak and listen, for scenes without the rest of the application.</summary>
internal static class Speech
{
    public static void Connect(World world)
    {
        Keys.VoiceRecognitionAllowed.Set(true);
        var services = world.Services;
        if (services.Find<ILoadingScreen>() is null)
            services.Add<ILoadingScreen>(new LoadingDialogs());
        if (SystemUIManager.Instance is null)
            new SceneObject("System popups").Add<SystemUIManager>();
        // An existing backend is used again; a new one needs ApplicationFolders among the services
        // beforehand.
        var backend = services.Find<LocalBackend>() ?? services.Add(new LocalBackend(services.Get<ApplicationFolders>()));
        // Connect returns before the services are ready, as nothing waits for this.
        backend.Connect().Forget("Starting the local services");
    }
}
