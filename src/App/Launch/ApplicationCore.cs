/*
 * Fills a world's service set with what the rest of the application looks up there, from folders
 * and launch arguments to settings, content banks and session packs. The order matters where one
 * service is handed to the next: the log goes to the crash reports, the settings chain starts from
 * the installation keys, and the packs share one source. The private methods each add one such
 * group.
 */
using Mirevo.Backend.Client;
using Mirevo.Controls;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.LanguageModel.Coaching;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Components;
using Mirevo.SceneStaging.Environments;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Saving;
using Mirevo.StepGraph;

namespace Mirevo.Launch;

/// <summary>Gives a world the services that every part of the application reads.</summary>
public static class ApplicationCore
{
    public static void AddTo(World world, ApplicationFolders folders, LaunchContext context)
    {
        // Add returns what it was given, which lets the lines below keep a service and pass it on
        // to another.
        var services = world.Services;
        services.Add(folders);
        folders.MakePrivate();
        services.Add(context);
        services.Add(new ExternalLaunch(context));
        var log = services.Add(new LogBook(world));
        services.Add(new CrashReports(folders, log, world));
        services.Add(new EventBus());
        services.Add(new RunMemory());
        services.Add(new SceneManagers(world));
        services.Add(ErrorBank.Load());
        services.Add(AvatarBank.Load());
        services.Add(AICoachBank.Load());
        services.Add(OutfitBank_v05.Load());
        services.Add(EnvironmentBank.Load());
        services.Add(TermBook.Load(ContentFolder.PathOf("terms")));
        AddSettings(services, folders);
        services.Add(new RestClient());
        services.Add(new CompositeReportingHandler());
        AddInterface(UserInterface.Of(world));
        AddSessions(services, folders);
        // Registered under the interface, so it is looked up as IComponentInstaller and not as
        // PanelComponents.
        services.Add<IComponentInstaller>(new PanelComponents());
        // ApplicationLauncher fetches this by its type with Get and registers it as a reporting
        // handler, so it has to be here before the launcher is created.
        services.Add(new MRXReporting());
    }

    private static void AddInterface(UserInterface shown)
    {
        // GetOrAdd keeps a button that already has an MVButton from getting a second one.
        shown.ButtonMade.Add(static button => button.Object.GetOrAdd<MVButton>());
        shown.Translate = static term => Localisation.GetText(term);
    }

    private static void AddSettings(ServiceSet services, ApplicationFolders folders)
    {
        // The keys come first because the cipher of the secure store is made from their password
        // and salt. Keys and preferences are both kept under folders.Preferences.
        var keys = services.Add(InstallationKeys.LoadOrMake(folders.Preferences));
        var preferences = services.Add(new PreferenceStore(folders.Preferences));
        var secure = services.Add(new SecureStore(
            preferences, new TextCipher(keys.StorePassword, keys.StoreSalt), OlderStoreKeys.Load().MakeCipher()));
        // The configuration and the settings state lie on the same secure store, and so on the
        // same preferences.
        var configuration = services.Add(new ConfigStore(secure));
        services.Add(new SettingsState(secure));
        ConfigCommands.Register(services.Add(new DeveloperConsole()), configuration);
    }

    private static void AddSessions(ServiceSet services, ApplicationFolders folders)
    {
        services.Add(new SessionFiles(folders));
        // One source serves both UnitPacks and AddressablesManager. UnitPacks in turn is made
        // before the animations and the addressables, which both take it.
        var source = services.Add(new BackendPacks());
        var packs = services.Add(UnitPacks.Make(Path.Combine(folders.PersistentData, "packs"), source));
        services.Add(new SharedAnimations(packs));
        services.Add(new AddressablesManager(packs, source));
    }
}
