/*
 * Turns authored JSON into the engine objects, assets and event handlers that component fields
 * need. ReadJson makes delegates from trigger lists; for other types it first tries a written-out
 * form through ReadData and then takes a string as a name through ReadNamed. What a name stands
 * for is left to INamedThings, so the same reading serves different sources of objects and files.
 * Exceptions from there pass through to the caller, which decides whether to wait or give up.
 */
using System.Linq.Expressions;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Sessions.Scripts;
using Mirevo.UI;
using Mirevo.Voice.Sounds;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using SkiaSharp;

namespace Mirevo.SceneStaging.Components;

/// <summary>
/// Reads fields that hold more than data: objects and their components, sounds by name, pictures and models by file,
/// and lists of triggers for what happens.
/// </summary>
internal sealed class FieldConverter(INamedThings things) : JsonConverter
{
    /// <summary>
    /// ReadNamed sends names for these types to FindFile. A type that CanConvert accepts must be
    /// handled in ReadData or ReadNamed, or its names end up at FindObject.
    /// </summary>
    private static readonly Type[] _files = [typeof(SKImage), typeof(Texture), typeof(Model), typeof(JsonStringList)];

    private static readonly Type[] _others =
        [typeof(SceneObject), typeof(Transform), typeof(AudioClip), typeof(Material), typeof(Mesh), typeof(Template), typeof(AudioBank)];

    /// <summary>The theme has some of each, with names.</summary>
    private static readonly Type[] _styles = [typeof(TypeStyle), typeof(ControlStyle), typeof(Surface)];

    /// <summary>
    /// Json.NET then does not call WriteJson and writes such values in its usual way.
    /// </summary>
    public override bool CanWrite => false;

    public override bool CanConvert(Type objectType)
    {
        var type = Nullable.GetUnderlyingType(objectType) ?? objectType;
        return _files.Contains(type) || _styles.Contains(type) || _others.Contains(type) || type.IsAssignableTo(typeof(Component)) || type.IsAssignableTo(typeof(Delegate));
    }

    public override object? ReadJson(JsonReader reader, Type objectType, object? existing, JsonSerializer serializer)
    {
        var type = Nullable.GetUnderlyingType(objectType) ?? objectType;
        if (reader.TokenType == JsonToken.Null)
            return null;
        // Must come before the token is read: the list is deserialized straight from the reader,
        // which JToken.ReadFrom would have moved past it.
        if (type.IsAssignableTo(typeof(Delegate)))
            return MakeHandler(type, serializer.Deserialize<List<Trigger>>(reader)!);
        var token = JToken.ReadFrom(reader);
        // Null from ReadData means that no written-out form fits. A string is then taken as a
        // name, while a number or object is a fault.
        return ReadData(token, type, serializer)
            ?? (token is JValue { Value: string name } ? ReadNamed(name, type) : throw new JsonSerializationException("a name is needed here"));
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

    /// <summary>What can be written out. Null for a name.</summary>
    private object? ReadData(JToken token, Type type, JsonSerializer serializer)
    {
        // A bank and a mesh have no named form: a bank is a list of sounds, and a mesh is the size
        // of a box, so X 2, Y 1, Z 3 gives Box(2, 1, 3).
        if (type == typeof(AudioBank))
            return new AudioBank(token.ToObject<List<Sound>>(serializer)!);
        if (type == typeof(Mesh))
            return MakeBox(token.ToObject<Vector3>(serializer));
        return token switch
        {
            JArray texts when type == typeof(JsonStringList) => MakeList(texts),
            JObject values when type == typeof(Material) => MakeMaterial(values),
            _ => null,
        };
    }

    private object? ReadNamed(string name, Type type)
    {
        // A single string is short for an object with one value: "colour" if ColorSwatch knows the
        // name, otherwise "colourMap" with the string as a picture file.
        if (type == typeof(Material))
            return MakeMaterial(new JObject { [ColorSwatch.Find(name) is null ? "colourMap" : "colour"] = name });
        // Theme styles are public static properties of their own type, and the name must match in
        // case.
        if (_styles.Contains(type))
            return type.GetProperty(name)?.GetValue(null) ?? throw new JsonSerializationException($"the theme has no \"{name}\" of this kind");
        // The model has to be loaded by now, but it is only instantiated when the template is
        // used.
        if (type == typeof(Template))
            return things.FindFile(name, typeof(Model)) is Model model ? new Template(model.Name, root => model.Instantiate(root)) : null;
        if (type == typeof(AudioClip))
            return things.FindSound(name);
        return _files.Contains(type) ? things.FindFile(name, type) : things.FindObject(name, type);
    }

    private static JsonStringList MakeList(JArray texts) => [.. texts.Select(static text => $"{text}")];

    private static Mesh MakeBox(Vector3 size) => MeshShapes.Box(size.X, size.Y, size.Z);

    /// <summary>Each value is the name of a colour, the file of a picture, or a number.</summary>
    private Material MakeMaterial(JObject values)
    {
        var material = new Material(Shader.Lit);
        foreach (var (key, value) in values)
        {
            // Shader names begin with a capital, so "colourMap" sets "ColourMap". Text under a
            // name ending in "Map" is a picture and other text a colour; what is not text is a
            // number, with null as 0.
            string name = char.ToUpperInvariant(key[0]) + key[1..];
            if (value is not JValue { Value: string text })
                material.SetFloat(name, (float?)value ?? 0);
            else if (name.EndsWith("Map", StringComparison.Ordinal))
                material.SetTexture(name, (Texture?)things.FindFile(text, typeof(Texture)));
            else
                material.SetColour(name, ColourConverter.Read(text).ToVector());
        }
        return material;
    }

    /// <summary>Runs the triggers with the first value that the event hands over.</summary>
    private Delegate MakeHandler(Type type, IReadOnlyList<Trigger> triggers)
    {
        // The handler is compiled because its signature is known only at run time. For an
        // Action<int, string> called with 5 and "a", it boxes the 5, passes it to things.Run and
        // drops "a"; without parameters, null is handed over.
        var call = type.GetMethod("Invoke")!;
        if (call.ReturnType != typeof(void))
            throw new JsonSerializationException("files cannot give an answer to this");
        ParameterExpression[] values = [.. call.GetParameters().Select(static one => Expression.Parameter(one.ParameterType))];
        Expression handed = values.Length > 0 ? Expression.Convert(values[0], typeof(object)) : Expression.Constant(null);
        Action<object?> run = value => things.Run(triggers, value);
        return Expression.Lambda(type, Expression.Invoke(Expression.Constant(run), handed), values).Compile();
    }
}
