/*
 * Turns the JSON of a template or add-on into a StepTemplate. The id is looked up among the add-on
 * classes first, then among the template classes with "Template" appended. The fields beside it
 * are filled in through the serializer that is already reading, so its converters serve nested
 * values too.
 */
using Mirevo.Core.Content;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.StepGraph.Files;

/// <summary>Reads a template or an add-on: its id, or an object with the id as "template" and its fields beside it.</summary>
internal sealed class TemplateConverter : JsonConverter<StepTemplate>
{
    public override bool CanWrite => false;

    private static IEnumerable<string> Names =>
        Kinds<StepAddon>.Names.Concat(Kinds<StepTemplate>.Names.Select(static name => name.Replace("Template", "", StringComparison.Ordinal)));

    public override StepTemplate ReadJson(
        JsonReader reader, Type objectType, StepTemplate? existing, bool hasExisting, JsonSerializer serializer)
    {
        var token = JToken.ReadFrom(reader);
        var fields = token as JObject ?? [];
        string id = (string?)(token is JObject ? fields["template"] : token) ?? "";
        if (Kinds<StepAddon>.Make(id) is { } addon)
        {
            fields.Remove("template");
            serializer.Populate(fields.CreateReader(), addon);
            // The add-on filled above serves as the sample for ports and problems; each Build
            // fills another from the kept fields.
            return new AddonTemplate(addon, () =>
            {
                var made = Kinds<StepAddon>.Make(id)!;
                serializer.Populate(fields.CreateReader(), made);
                return made;
            });
        }
        // "Logo", for instance, makes a LogoTemplate; unlike an add-on, this one object is
        // returned itself.
        var template = Kinds<StepTemplate>.Make($"{id}Template")
            ?? throw new JsonSerializationException($"there is no template \"{id}\"; {Spelling.Suggest(id, Names)}");
        fields.Remove("template");
        serializer.Populate(fields.CreateReader(), template);
        return template;
    }

    public override void WriteJson(JsonWriter writer, StepTemplate? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}
