/*
 * Fills the world's services in order of need: keys and preferences come from the preferences
 * folder, the secure store is built on both, and configuration and settings share that store.
 */
using Mirevo.Engine;
using Mirevo.Engine.Hosting;

namespace Mirevo.Core;

/// <summary>Gives a world the services that every part of the application reads.</summary>
public static class ApplicationCore
{
    public static void AddTo(World world, ApplicationFolders folders)
    {
        var services = world.Services;
        services.Add(folders);
        services.Add(new LogBook());
        services.Add(new EventBus());
        services.Add(new SceneManagers(world));
        var keys = services.Add(InstallationKeys.LoadOrMake(folders.Preferences));
        var preferences = services.Add(new PreferenceStore(folders.Preferences));
        // Takes two ciphers, one from this installation's own keys and one from OlderStoreKeys.
        var secure = services.Add(new SecureStore(
            preferences,
            new TextCipher(keys.StorePassword, keys.StoreSalt),
            OlderStoreKeys.Load().MakeCipher()));
        services.Add(new ConfigStore(secure));
        services.Add(new SettingsState(secure));
        services.Add(TermBook.Load(ContentFolder.PathOf("terms")));
    }
}
