using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Components;

/// <summary>An entry of a list of components, taken apart.</summary>
/// <param name="On">The object that gets the component; empty for the room, unit or panel itself.</param>
/// <param name="New">Below that, an object of this name is made for it; empty for none.</param>
/// <param name="Place">Where that is, if it says so.</param>
/// <param name="Fields">Those of the component.</param>
internal sealed record EntryParts(string On, string New, string Component, JToken? Place, JObject Fields)
{
    public NewObjectPlace? ReadPlace(JsonSerializer serializer) => Place is null || New.Length > 0
        ? Place?.ToObject<NewObjectPlace>(serializer)
        : throw new JsonSerializationException("only a \"new\" object gets a \"place\"");

    public static EntryParts Of(JToken json)
    {
        var fields = json is JObject entry ? (JObject)entry.DeepClone() : [];
        var place = fields["place"];
        fields.Remove("place");
        return new(Take("on"), Take("new"), Take("component"), place, fields);

        string Take(string name)
        {
            string text = $"{fields[name]}";
            fields.Remove(name);
            return text;
        }
    }
}
