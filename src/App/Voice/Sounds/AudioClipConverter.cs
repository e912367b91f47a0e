/*
 * Turns a file name in JSON into a loaded clip by joining it to the folder given at construction.
 * Missing, unreadable or malformed files surface as a JSON error that names the file and keeps the
 * cause; other exceptions pass through.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Newtonsoft.Json;

namespace Mirevo.Voice.Sounds;

/// <summary>Reads clips where JSON names their files.</summary>
/// <param name="folder">Where the files lie.</param>
public sealed class AudioClipConverter(string folder) : JsonConverter<AudioClip>
{
    /// <summary>
    /// Json.NET therefore never calls WriteJson for this converter.
    /// </summary>
    public override bool CanWrite => false;

    public override AudioClip ReadJson(
        JsonReader reader, Type objectType, AudioClip? existing, bool hasExisting, JsonSerializer serializer)
    {
        try
        {
            return AudioFile.Load(Path.Combine(folder, $"{reader.Value}"));
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            throw new JsonSerializationException($"\"{reader.Value}\" is no sound: {error.Message}", error);
        }
    }

    public override void WriteJson(JsonWriter writer, AudioClip? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}
