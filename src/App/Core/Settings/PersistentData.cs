using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Core.Settings;

/// <summary>What the device remembers about its account, whoever uses it.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record PersistentData
{
    public string DisplayName { get; set; } = "";

    /// <summary>Ids of the units that the device may show; "*" stands for all.</summary>
    public List<string> Content { get; set; } = [];

    public string AccountID { get; set; } = "";

    /// <summary>Identifies the device to the backend.</summary>
    public string DeviceSessionToken { get; set; } = "";

    public string AppVersion { get; set; } = "";

    public DateTime LastConfigUpdate { get; set; }

    /// <summary>Entries of other versions are kept as they are.</summary>
    [JsonExtensionData]
    public IDictionary<string, JToken> Others { get; set; } = new Dictionary<string, JToken>();
}
