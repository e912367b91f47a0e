using System.Security.Cryptography;
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Core.Settings;

/// <summary>The secrets of this installation, made once and kept in a file that only the user can read.</summary>
public sealed record InstallationKeys
{
    private const string PrintableCharacters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    [JsonProperty(Required = Required.Always)]
    public required string StorePassword { get; init; }

    [JsonProperty(Required = Required.Always)]
    public required string StoreSalt { get; init; }

    [JsonProperty(Required = Required.Always)]
    public required byte[] SessionKey { get; init; }

    [JsonProperty(Required = Required.Always)]
    public required byte[] SessionVector { get; init; }

    /// <summary>Tells this installation from others; it gives nothing of the keys away.</summary>
    [JsonIgnore]
    public string DeviceID => Convert.ToHexStringLower(SHA256.HashData([.. SessionKey, .. SessionVector]))[..32];

    public static InstallationKeys LoadOrMake(string folder)
    {
        string path = Path.Combine(folder, "keys.json");
        if (TryLoad(path) is { } kept)
            return kept;
        var made = Make();
        SafeFile.WriteText(path, JsonConvert.SerializeObject(made, Formatting.Indented));
        return made;
    }

    private static InstallationKeys? TryLoad(string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            return JsonConvert.DeserializeObject<InstallationKeys>(File.ReadAllText(path));
        }
        catch (JsonException error)
        {
            Log.Error("Preferences", $"{path} is damaged, what it enciphered is lost: {error.Message}");
            SafeFile.KeepDamaged(path);
            return null;
        }
    }

    private static InstallationKeys Make() => new()
    {
        StorePassword = RandomNumberGenerator.GetString(PrintableCharacters, 32),
        StoreSalt = RandomNumberGenerator.GetString(PrintableCharacters, 16),
        SessionKey = RandomNumberGenerator.GetBytes(32),
        SessionVector = RandomNumberGenerator.GetBytes(16),
    };
}
