using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Core.Settings;

/// <summary>Where a backend answers, without a slash at its end, and the key that it asks for.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record NetworkServiceInfo
{
    public string Endpoint { get; init; } = "";

    public string Apikey { get; init; } = "";
}

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record Privacy
{
    public bool AppAnalytics { get; init; } = true;

    public bool VoiceRecognition { get; init; } = true;

    public bool LearnerDataCollection { get; init; } = true;

    public bool SharedDevice { get; init; } = true;

    public bool AllowUserOverride { get; init; } = true;

    public string UsageMode { get; init; } = "personal";
}

/// <summary>
/// One entry of content/deployment_options.json: how the application starts at a customer's. All of it becomes the
/// static configuration.
/// </summary>
public sealed record DeploymentOptions
{
    [JsonProperty("id", Required = Required.Always)]
    public required string Id { get; init; }

    /// <summary>Name of the graph that plays first.</summary>
    [JsonProperty("launchGraph", Required = Required.Always)]
    public required string LaunchGraph { get; init; }

    [JsonProperty("canActivateDebugMode")]
    public bool CanActivateDebugMode { get; init; }

    public NetworkServiceInfo Global { get; init; } = new();

    public NetworkServiceInfo Mirevo { get; init; } = new();

    [JsonProperty("privacy")]
    public Privacy Privacy { get; init; } = new();

    [JsonProperty("captionsEnabled")]
    public bool CaptionsEnabled { get; init; }

    /// <summary>Further configuration values by key.</summary>
    [JsonProperty("values")]
    public JObject Values { get; init; } = [];

    public static IReadOnlyList<DeploymentOptions> Load(string path) =>
        JsonConvert.DeserializeObject<List<DeploymentOptions>>(File.ReadAllText(path)) ?? [];

    public void WriteToConfig(Layer layer)
    {
        var json = JObject.FromObject(this);
        json.Remove("values");
        json.Merge(Values);
        ConfigManager.FromJson(layer, json.ToString());
    }
}
