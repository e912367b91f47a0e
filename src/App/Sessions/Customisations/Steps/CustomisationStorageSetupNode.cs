/*
 * Turns a JSON list of key and value pairs into the values that CustomisationsStorage holds, as if
 * they had been fetched. On entry, Read deserialises the text, Use parses each value and replaces
 * the stored ones, and the node exits. Empty or malformed input is logged, leaves the storage as
 * it was, and still lets the graph go on.
 */
using Mirevo.StepGraph;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Sessions.Customisations.Steps;

/// <summary>Gives the unit values in place of a customisation, to try its graph with.</summary>
public sealed class CustomisationStorageSetupNode : StepNode
{
    private const int LongestValue = 150;

    /// <summary>A <see cref="TemplateDataWrapper"/> as JSON.</summary>
    public string SerializedTemplateData { get; set; } = "";

    public override void OnEnter()
    {
        base.OnEnter();
        if (Read() is { Data.Count: > 0 } template)
            Use(template);
        OnExit("exit");
    }

    /// <summary>
    /// Gives a value the type that its text has as JSON: "12" becomes a number, "true" a boolean,
    /// "[1,2]" a list. Plain words such as "hello" are not JSON and stay text.
    /// </summary>
    private static JToken Parse(KeyValuePair pair)
    {
        try
        {
            return JToken.Parse(pair.Value);
        }
        catch (JsonException error)
        {
            MVLogger.Warning("Customisations", $"The value of '{pair.Key}' is used as the text that it is: {error.Message}");
            return pair.Value;
        }
    }

    private static void Use(TemplateDataWrapper template)
    {
        var values = new JObject();
        // If a key occurs twice the later pair wins, so the count logged below can be smaller than
        // the number of pairs.
        foreach (var pair in template.Data)
            values[pair.Key] = Parse(pair);
        // Also empties the current ID, since these values belong to no customisation.
        CustomisationsStorage.Current.Use(values);
        MVLogger.Log($"✓ CustomisationStorageSetupNode: Template data set in CustomisationsStorage with {values.Count} items:");
        foreach (var (key, value) in values)
        {
            string text = value!.ToString(Formatting.None);
            // Cuts long values for the log only: of 200 characters 150 are shown, of 20 all.
            MVLogger.Log($"  - Key: '{key}', Type: {value.Type}, Value: {text[..Math.Min(text.Length, LongestValue)]}");
        }
    }

    private static void Warn(string text) => MVLogger.Warning("Customisations", $"WARNING: CustomisationStorageSetupNode - {text}");

    private TemplateDataWrapper? Read()
    {
        if (SerializedTemplateData.Length == 0)
        {
            Warn("No serialized template data provided. This node is intended for testing with CustomisationTemplateTester. "
                + "If running in production, use CustomisationLoaderNode instead.");
            return null;
        }
        try
        {
            var template = JsonConvert.DeserializeObject<TemplateDataWrapper>(SerializedTemplateData);
            // Matches a null template, missing Data and an empty list alike; OnEnter makes the
            // same test before it uses the result.
            if (template is not { Data.Count: > 0 })
                Warn("Deserialized template data is empty.");
            return template;
        }
        catch (JsonException error)
        {
            MVLogger.Error("Customisations", $"ERROR in CustomisationStorageSetupNode: {error}");
            return null;
        }
    }

    public sealed record TemplateDataWrapper(List<KeyValuePair> Data);

    public sealed record KeyValuePair(string Key, string Value);
}
