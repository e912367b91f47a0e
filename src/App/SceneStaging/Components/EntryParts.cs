using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Components;

/// <summary>An entry of a list of components, taken apart.</summary>
/// <param name="On">The object that gets the component; empty for the room, unit or panel itself.</param>
/// <param name="New">Below that, an object of this name is made for it; empty for none.</param>
/// <param name="Fields">Those of the component.</param>
internal sealed record EntryParts(string On, string New, string Component, JObject Fields)
{
    public static EntryParts Of(JToken json)
    {
        var fields = json is JObject entry ? (JObject)entry.DeepClone() : [];
        return new(Take("on"), Take("new"), Take("component"), fields);

        string Take(string name)
        {
            string text = $"{fields[name]}";
            fields.Remove(name);
            return text;
        }
    }
}
