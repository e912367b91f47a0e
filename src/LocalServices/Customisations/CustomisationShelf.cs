/*
 * Reads customisations from JSON files and gives them out in two shapes. OfUnit and WithIDs give
 * digests, in which each text is an object with all its languages; Full and Flat give one object
 * in which the texts of a single language lie beside the other values. Both shapes start from All,
 * which parses the files anew for each enumeration. Nothing is cached, so an edited file counts at
 * once, and Full and Flat may change the objects they get.
 */
using System.Text.Json.Nodes;
using Mirevo.LocalServices.Content;

namespace Mirevo.LocalServices.Customisations;

/// <summary>
/// Customisations that lie in the content folder, a file each: the unit ("content"), values, and "texts" by language.
/// </summary>
internal sealed class CustomisationShelf(string contentFolder, AuthoredContent content)
{
    private readonly string _folder = Path.Combine(contentFolder, "customisations");

    public IEnumerable<JsonObject> OfUnit(string unit) => All()
        .Where(one => (string?)one.Values["content"] == unit)
        .Select(static one => Digest(one.ID, one.Values));

    public IEnumerable<JsonObject> WithIDs(IReadOnlyCollection<string> ids) => All()
        .Where(one => ids.Contains(one.ID))
        .Select(static one => Digest(one.ID, one.Values));

    /// <summary>What the application gets: all but who people are, which the learner is to find out.</summary>
    public JsonObject? Flat(string id, string language)
    {
        var values = Full(id, language);
        values?.Remove("persona");
        return values;
    }

    /// <summary>All values in one object, texts in the language or in English.</summary>
    public JsonObject? Full(string id, string language)
    {
        // If no ID fits, FirstOrDefault gives a default tuple whose Values is null, and the
        // pattern fails on that.
        if (All().FirstOrDefault(one => one.ID == id) is not { Values: { } values })
            return null;
        // The fallback is for the whole language, not for single texts: if "fr" has a title but no
        // description, the English description is not filled in.
        var texts = values["texts"]?[language] ?? values["texts"]?["en"];
        values.Remove("texts");
        // A node can have only one parent, so each text is cloned before it moves. A text replaces
        // a value of the same name.
        foreach (var (name, text) in texts?.AsObject() ?? [])
            values[name] = text?.DeepClone();
        // Set last, so that the file's name wins over any "id" among the values or texts.
        values["id"] = id;
        return values;
    }

    private static JsonObject Digest(string id, JsonObject values) => new()
    {
        ["id"] = id,
        ["content"] = values["content"]?.DeepClone(),
        ["visibility"] = values["visibility"]?.DeepClone() ?? "public",
        ["title"] = Texts(values, "title"),
        ["customisationTemplateTitle"] = Texts(values, "template"),
        ["createdBy"] = new JsonObject { ["id"] = "mirevo", ["displayName"] = "Mirevo" },
        ["minimumAppBundleVersion"] = values["minimumAppBundleVersion"]?.DeepClone(),
        ["data"] = new JsonObject { ["description"] = Texts(values, "description") },
    };

    /// <summary>One text in all languages.</summary>
    private static JsonObject Texts(JsonObject values, string name)
    {
        var texts = new JsonObject();
        foreach (var (language, all) in values["texts"]?.AsObject() ?? [])
        {
            // A language without this text is left out, so the result may be an empty object but
            // never null.
            if (all?[name] is { } text)
                texts[language] = text.DeepClone();
        }
        return texts;
    }

    /// <summary>
    /// The ID is the file's name without ".json". Damaged files come back as null from ReadObject
    /// and are dropped here, which is what makes the "!" hold for callers.
    /// </summary>
    private IEnumerable<(string ID, JsonObject Values)> All() => !Directory.Exists(_folder) ? [] : Directory
        .EnumerateFiles(_folder, "*.json")
        .Order(StringComparer.Ordinal)
        .Select(file => (ID: Path.GetFileNameWithoutExtension(file), Values: content.ReadObject(file)!))
        .Where(static one => one.Values is not null);
}
