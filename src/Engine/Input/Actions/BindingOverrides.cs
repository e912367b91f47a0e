/*
 * Holds the learner's bindings as they stand in JSON. IsFor matches an entry to an authored
 * binding by the action's path, such as "keyboardControls/next", and the binding's ID.
 */
using Newtonsoft.Json;

namespace Mirevo.Engine.Input.Actions;

/// <summary>The stored form of the learner's own bindings.</summary>
internal sealed record BindingOverrides
{
    [JsonProperty("bindings")]
    public IReadOnlyList<BindingOverride> Bindings { get; init; } = [];
}

internal sealed record BindingOverride
{
    [JsonProperty("action")]
    public string Action { get; init; } = "";

    /// <summary>
    /// InputAction calls an action's second binding "2" and its third "3". A null in the JSON
    /// replaces the default here, so IsFor has to allow for it.
    /// </summary>
    [JsonProperty("id")]
    public string ID { get; init; } = "";

    [JsonProperty("path")]
    public string Path { get; init; } = "";

    [JsonProperty("interactions")]
    public string Interactions { get; init; } = "";

    [JsonProperty("processors")]
    public string Processors { get; init; } = "";

    /// <summary>An entry without a path leaves the authored one.</summary>
    public bool IsFor(InputAction action, InputBinding binding) =>
        Action == action.Path && (ID ?? "") == binding.ID && !string.IsNullOrEmpty(Path);
}
