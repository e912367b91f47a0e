using Mirevo.Core.Content;
using Mirevo.Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Core.Settings;

/// <summary>
/// One entry of content/deployment_options.json: how the application starts at a customer's. All of it becomes the
/// static configuration.
/// </summary>
public sealed record DeploymentOptions
{
    public required string ID { get; init; }

    /// <summary>It keeps its own addresses, whatever a server says, and brings its own backend.</summary>
    [JsonIgnore]
    public bool IsLocal => ID.Contains("localhost", StringComparison.Ordinal);

    /// <summary>The graph that plays first, a file of content/graphs.</summary>
    public required string LaunchGraph { get; init; }

    public bool CanActivateDebugMode { get; init; }

    [JsonProperty("Global")]
    public NetworkServiceInfo Global { get; init; } = new();

    [JsonProperty("Mirevo")]
    public NetworkServiceInfo Mirevo { get; init; } = new();

    public Privacy Privacy { get; init; } = new();

    public bool CaptionsEnabled { get; init; }

    /// <summary>Further configuration values by key.</summary>
    public JObject Values { get; init; } = [];

    /// <summary>What this application runs with.</summary>
    public static DeploymentOptions Current => World.Current.Services.Get<DeploymentOptions>();

    public static IReadOnlyList<DeploymentOptions> LoadAll() =>
        ContentFile.Read<List<DeploymentOptions>>("deployment_options.json");

    public void MakeCurrent()
    {
        var services = World.Current.Services;
        if (services.Find<DeploymentOptions>() is { } before)
            services.Remove(before);
        services.Add(this);
        WriteToConfig(Layer.Static);
    }

    public void WriteToConfig(Layer layer)
    {
        var json = JObject.FromObject(this, StrictContracts.MakeSerializer());
        json.Remove("values");
        json.Merge(Values);
        ConfigManager.FromJson(layer, json.ToString());
    }

    /// <summary>For a layer into which a server may have written others. What the learner has set there stays.</summary>
    public void WriteAddresses(Layer layer) =>
        ConfigManager.FromJson(layer, JObject.FromObject(new { Global, Mirevo }, StrictContracts.MakeSerializer()).ToString());
}

/// <summary>Where a backend answers, without a slash at its end, and the key that it asks for.</summary>
public sealed record NetworkServiceInfo
{
    public string Endpoint { get; init; } = "";

    public string Apikey { get; init; } = "";
}

/// <summary>What the learner's data may be used for, unless the learner decides otherwise.</summary>
public sealed record Privacy
{
    public bool AppAnalytics { get; init; } = true;

    public bool VoiceRecognition { get; init; } = true;

    public bool LearnerDataCollection { get; init; } = true;

    public bool SharedDevice { get; init; } = true;

    public bool AllowUserOverride { get; init; } = true;

    public string UsageMode { get; init; } = "personal";
}
