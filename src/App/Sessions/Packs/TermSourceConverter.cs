/*
 * Turns a folder name in JSON into the terms loaded from that folder, which must lie in the folder
 * given to the constructor; a missing one stops the read with an exception.
 */
using Newtonsoft.Json;

namespace Mirevo.Sessions.Packs;

/// <summary>Reads the name of a folder of terms beside the file.</summary>
internal sealed class TermSourceConverter(string folder) : JsonConverter<TermSource>
{
    /// <summary>
    /// Json.NET therefore writes terms its default way and does not reach WriteJson.
    /// </summary>
    public override bool CanWrite => false;

    public override TermSource ReadJson(
        JsonReader reader, Type objectType, TermSource? existing, bool hasExisting, JsonSerializer serializer)
    {
        string path = Path.Combine(folder, (string?)reader.Value ?? "");
        return Directory.Exists(path)
            ? TermSource.Load(path)
            : throw new JsonSerializationException($"There is no folder \"{reader.Value}\" with terms.");
    }

    public override void WriteJson(JsonWriter writer, TermSource? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}
