/*
 * Keeps a pose as plain numbers, so that it can be stored, and turns it into the engine's vectors
 * and quaternions for blending and placing. JSON takes two ways: the nested Writer puts the text
 * together by hand, while reading is left to Newtonsoft and the attributes on the properties. A
 * change to a property's name therefore has to be made in both.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Avatars.Motion;

/// <summary>Where something was in the world, and how it was turned.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
[JsonConverter(typeof(Writer))]
public sealed record PointerCaptureFrame
{
    /// <summary>
    /// Newtonsoft creates the pose with this one and then sets what the text contains. What is
    /// absent stays 0, also W of the rotation, so an empty pose is not the identity.
    /// </summary>
    [JsonConstructor]
    public PointerCaptureFrame()
    {
    }

    public PointerCaptureFrame(Transform place)
        : this(place.Position, place.Rotation)
    {
    }

    public PointerCaptureFrame(Vector3 position, Quaternion rotation) =>
        (Position, Rotation) = (SerializableVector3.FromVector3(position), SerializableQuaternion.FromQuaternion(rotation));

    [JsonProperty(Order = 1)]
    public SerializableVector3 Position { get; init; }

    [JsonProperty(Order = 2)]
    public SerializableQuaternion Rotation { get; init; }

    public static PointerCaptureFrame Lerp(PointerCaptureFrame a, PointerCaptureFrame b, float t)
    {
        // Beyond the ends the nearer pose holds: 1.3 gives b, -0.2 gives a.
        t = Math.Clamp(t, 0, 1);
        // Quaternion.Lerp takes the shorter way around, even if the two rotations have opposite
        // signs, and returns a normalized one.
        return new(
            Vector3.Lerp(a.Position.ToVector3(), b.Position.ToVector3(), t),
            Quaternion.Lerp(a.Rotation.ToQuaternion(), b.Rotation.ToQuaternion(), t));
    }

    public void ApplyTo(Transform target) => target.Place(Position.ToVector3(), Rotation.ToQuaternion());

    /// <summary>PERF: a minute of movement has thousands of these, and the learner waits while it is stored.</summary>
    private sealed class Writer : JsonConverter<PointerCaptureFrame>
    {
        /// <summary>
        /// Sends reading to Newtonsoft's usual way, so ReadJson is not called.
        /// </summary>
        public override bool CanRead => false;

        public override void WriteJson(JsonWriter writer, PointerCaptureFrame? value, JsonSerializer serializer)
        {
            if (value is not { Position: var at, Rotation: var turn })
            {
                writer.WriteNull();
                return;
            }
            // The invariant culture keeps the point in 1.5; a decimal comma would split the number
            // in two. Three braces enclose a value and single ones are text, so the run after the
            // last value closes it, then the rotation, then the pose. The text goes out as it is,
            // whatever formatting the writer was set to.
            writer.WriteRawValue(string.Create(
                CultureInfo.InvariantCulture,
                $$$"""{"position":{"x":{{{at.X}}},"y":{{{at.Y}}},"z":{{{at.Z}}}},"rotation":{"x":{{{turn.X}}},"y":{{{turn.Y}}},"z":{{{turn.Z}}},"w":{{{turn.W}}}}}"""));
        }

        public override PointerCaptureFrame ReadJson(
            JsonReader reader, Type objectType, PointerCaptureFrame? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
            throw new NotSupportedException();
    }
}

/// <summary>Metres.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public readonly record struct SerializableVector3(float X, float Y, float Z)
{
    public static SerializableVector3 FromVector3(Vector3 value) => new(value.X, value.Y, value.Z);

    public Vector3 ToVector3() => new(X, Y, Z);
}

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public readonly record struct SerializableQuaternion(float X, float Y, float Z, float W)
{
    public static SerializableQuaternion FromQuaternion(Quaternion value) => new(value.X, value.Y, value.Z, value.W);

    /// <summary>
    /// Passes the numbers on as they are, without normalizing them.
    /// </summary>
    public Quaternion ToQuaternion() => new(X, Y, Z, W);
}
