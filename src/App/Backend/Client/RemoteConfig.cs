using System.Globalization;

namespace Mirevo.Backend.Client;

/// <summary>Values by which the makers reach all applications without a new version.</summary>
public static class RemoteConfig
{
    /// <returns>0 if there is no such value, null if the backend does not answer.</returns>
    public static async Task<int?> GetInt(string key)
    {
        var values = await APIHelper.Get<Dictionary<string, string>>("remote-config", NetworkConnections.Service.Mirevo);
        if (values is null)
            return null;
        return int.TryParse(values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out int number) ? number : 0;
    }
}
