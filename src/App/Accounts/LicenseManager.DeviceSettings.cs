/*
 * Decides whether the stored settings of the device are out of date, fetches and applies new ones,
 * or clears them. RequireUpdate marks them as old, IsDeviceSettingsUpdateRequired reads that mark,
 * and GetDeviceSettings removes it once Apply has stored the answer. Since the new configuration
 * can name another user, GetDeviceSettings compares the user before and after, and lets SwitchTo
 * change the profile if they differ.
 */
using Mirevo.Backend.Client;
using Mirevo.Engine;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Accounts;

/// <content>What the backend says about this device: its name, logo, units and configuration.</content>
public sealed partial class LicenseManager
{
    // What the sign-in found out: which backend answered, for which class, and whether others need a code.
    private static readonly string[] _found =
        [Keys.RegionCode, Keys.MirevoRegionalEndpoint, Keys.MirevoRegionalApikey, Keys.ClassID, Keys.ContentMode, Keys.AllowAnonymous];

    private bool _configRequiresUpdate;

    public bool IsDeviceSettingsUpdateRequired()
    {
        // One of three reasons is enough: the mark, an empty display name, or another major or
        // minor version, as when 3.1 is stored and 3.2 runs.
        var device = AppSettings.Persistent;
        string version = ApplicationHelper.GetMajorMinorAppVersion();
        if (!_configRequiresUpdate && device.DisplayName.Length > 0 && device.AppVersion == version)
            return false;
        MVLogger.Log($"Refreshing app config from server. Config requires update = {_configRequiresUpdate}. "
            + $"Previous appVersion {device.AppVersion} this appVersion {version}");
        return true;
    }

    /// <summary>Fetches and applies the device's settings. After a failure the stored ones stay.</summary>
    public async Task<ErrorCodes> GetDeviceSettings()
    {
        // Read before Apply, which can replace the user through the fetched configuration.
        string? userBefore = Keys.SessionUser.Value;
        string uri = GetDeviceSettingsResponse.Url(AppSettings.Persistent.DeviceSessionToken);
        var reply = await DirectCalls.Get(uri, RequestHeaders.Key());
        var (settings, problem) = reply.Read<GetDeviceSettingsResponse>();
        if (settings is null)
        {
            // A mark that was set stays set here, so that the next check asks for an update again.
            MVLogger.Error("Account", $"devices/settings failed with {problem}");
            return reply.Status == 0 ? ErrorCodes.Connection : ErrorCodes.Unknown;
        }
        Apply(settings);
        _configRequiresUpdate = false;
        string? user = Keys.SessionUser.Value;
        return user == userBefore ? ErrorCodes.OK : await SwitchTo(user);
    }

    /// <summary>Forgets the account and everything that was set for it: the next start needs a new sign-in.</summary>
    public void Reset()
    {
        UserProfileManager.ForgetPractice();
        UserProfileManager.Instance?.Reset();
        AppSettings.Reset();
        ConfigManager.HardReset();
        ConfigManager.SavePersistent();
        Preferences.DeleteKey(UserProfileManager.Logo);
    }

    /// <summary>After every sign-in the settings may be others, and the logo is.</summary>
    internal void RequireUpdate()
    {
        _configRequiresUpdate = true;
        Preferences.DeleteKey(UserProfileManager.Logo);
    }

    /// <summary>
    /// The order counts: old settings go before the fetched ones come in, and the module lock and
    /// the local addresses are written after them, so that the fetched configuration does not
    /// override either.
    /// </summary>
    private static void Apply(GetDeviceSettingsResponse settings)
    {
        var device = AppSettings.Persistent;
        device.AppVersion = ApplicationHelper.GetMajorMinorAppVersion();
        device.LastConfigUpdate = World.Current.Clock.LocalNow;
        device.DisplayName = settings.DisplayName ?? "";
        string module = SignIn.SingleModule;
        // A single module from the sign-in displaces the backend's list: with module a and a list
        // of b and c, only a is activated.
        device.Content = module.Length > 0 ? [module] : [.. settings.Content ?? []];
        MVLogger.Log($"Activating content: {string.Join(',', device.Content)}");
        AppSettings.Save();
        if (!string.IsNullOrEmpty(settings.LogoData))
            Preferences.SetString(UserProfileManager.Logo, settings.LogoData);
        if (Keys.KioskMode.Value && !ConfigManager.IsForNow(Keys.KioskMode))
            ForgetOldSettings();
        if (!string.IsNullOrEmpty(settings.Config))
            ConfigManager.FromJson(Layer.Persistent, settings.Config);
        if (module.Length > 0)
            SignIn.LockTo(module, Layer.Persistent);
        if (Deployment.IsLocal)
            Deployment.WriteAddresses(Layer.Persistent);
        ConfigManager.SavePersistent();
        Preferences.Save();
    }

    private static void ForgetOldSettings()
    {
        // ToList makes the query run now. Left lazy, it would read the layer only after the reset,
        // when the values to keep are gone.
        var kept = _found.Select(static key => (key, value: ConfigManager.FindIn(Layer.Persistent, key))).ToList();
        ConfigManager.Reset(Layer.Persistent);
        foreach (var (key, value) in kept.Where(static entry => entry.value is not null))
            ConfigManager.Set(key, value, Layer.Persistent);
    }

    /// <summary>
    /// Without a user the profile is reset and an anonymous one made. Without a profile manager
    /// nothing can be switched, and the answer is Unknown, although the settings are already
    /// applied.
    /// </summary>
    private static async Task<ErrorCodes> SwitchTo(string? user)
    {
        if (UserProfileManager.Instance is not { } profiles)
            return ErrorCodes.Unknown;
        if (!string.IsNullOrEmpty(user))
            return await profiles.LoadEnrolledUserProfile(user, "");
        profiles.Reset();
        profiles.CreateAnonUserProfile();
        return ErrorCodes.OK;
    }
}
