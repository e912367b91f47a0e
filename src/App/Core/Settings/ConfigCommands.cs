/*
 * Connects console commands to one ConfigStore, and answers through the log. Values go through
 * Shown or Describe, which mask secrets.
 */
using Mirevo.Engine;

namespace Mirevo.Core.Settings;

/// <summary>What developers can do with the configuration from the console.</summary>
internal static class ConfigCommands
{
    public static void Register(DeveloperConsole console, ConfigStore store)
    {
        console.Register("SHOWCONFIGALL", "Show all keys/values", () => Log.Info("Config", store.Describe()));
        console.Register("GETCONFIG", "Show config key value", 1, arguments => Show("Get", arguments[0]));
        console.Register("SETCONFIG", "Set config key value", 2, arguments =>
        {
            // Lands in the volatile layer, which SAVECONFIG does not write. If the key is
            // immutable the store refuses, and the next line logs the value that still holds.
            store.Set(arguments[0], arguments[1], Layer.Volatile, mutable: true);
            Show("Set", arguments[0]);
        });
        console.Register("SAVECONFIG", "Save config to persistent (careful)", store.SavePersistent);
        console.Register("RESETCONFIG", "Clear config level 0 = static, 1 = persistent, 2 = volatile!", 1, Reset);
        console.Register("LOADCONFIG", "Load config from persistent", store.LoadPersistent);

        void Show(string what, string key) => Log.Info("Config", $"{what} {key} = {store.Shown(key)}");

        void Reset(string[] arguments)
        {
            // TryParse also accepts numbers without a name, such as 99, so IsDefined has to turn
            // those away.
            if (Enum.TryParse(arguments[0], out Layer layer) && Enum.IsDefined(layer))
                store.Reset(layer);
            else
                Log.Warning("Config", $"There is no layer {arguments[0]}");
        }
    }
}
