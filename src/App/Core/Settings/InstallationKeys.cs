using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Mirevo.Core.Settings;

/// <summary>
/// The secrets of this installation, made once and kept in two files that only the user can read: without them, nobody can
/// read the sessions.
/// </summary>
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

    /// <summary>There were keys, but they could not be read: nor can what they enciphered.</summary>
    [JsonIgnore]
    public bool AreMadeAnew { get; private init; }

    public static InstallationKeys LoadOrMake(string folder)
    {
        string[] paths = [Path.Combine(folder, "keys.json"), Path.Combine(folder, "keys.copy.json")];
        var kept = SafeFile.TryRead(paths[0], Parse, out bool isLost);
        var copy = SafeFile.TryRead(paths[1], Parse, out bool isCopyLost);
        var keys = kept ?? copy ?? Make() with { AreMadeAnew = isLost || isCopyLost };
        string text = JsonConvert.SerializeObject(keys, Formatting.Indented);
        if (kept is null)
            SafeFile.TryWriteText(paths[0], text);
        if (copy?.DeviceID != keys.DeviceID)
            SafeFile.TryWriteText(paths[1], text);
        return keys;
    }

    private static InstallationKeys? Parse(string text) =>
        JsonConvert.DeserializeObject<InstallationKeys>(text) is { SessionKey.Length: 32, SessionVector.Length: 16 } keys
            ? keys
            : null;

    private static InstallationKeys Make() => new()
    {
        StorePassword = RandomNumberGenerator.GetString(PrintableCharacters, 32),
        StoreSalt = RandomNumberGenerator.GetString(PrintableCharacters, 16),
        SessionKey = RandomNumberGenerator.GetBytes(32),
        SessionVector = RandomNumberGenerator.GetBytes(16),
    };
}
