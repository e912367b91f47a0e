/*
 * Builds Json.NET serialisers that hold authored JSON to the C# types it is read into, and rewords
 * their errors for authors. MakeSerializer gives each serialiser the one shared resolver. When a
 * type is first met, the resolver derives from required members, nullability and constructor
 * parameters which fields must be there and which may be null, and records the field names.
 * Explain later takes Json.NET's message apart and uses those recorded names for its suggestions,
 * so it depends on the wording of the messages.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Core.Content;

/// <summary>Reads authored objects by their C# declaration: unknown, missing and empty members are errors.</summary>
public sealed partial class StrictContracts : DefaultContractResolver
{
    /// <summary>What it finds out about a type serves all files.</summary>
    private static readonly StrictContracts _shared = new();

    /// <summary>By the names of their types.</summary>
    private readonly ConcurrentDictionary<string, string[]> _members = [];

    private readonly NullabilityInfoContext _nullability = new();
    private readonly Lock _lock = new(); // Files are read on several threads, and that context serves one at a time.

    private StrictContracts() => NamingStrategy = new CamelCaseNamingStrategy();

    /// <summary>
    /// Replace makes a list from the file take the place of one that an initialiser filled, where
    /// the default would append to it. The enum converter comes first and the first match wins, so
    /// a converter passed in for an enum is not reached.
    /// </summary>
    public static JsonSerializer MakeSerializer(params JsonConverter[] converters) => JsonSerializer.Create(new()
    {
        ContractResolver = _shared,
        MissingMemberHandling = MissingMemberHandling.Error,
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        Converters = [new StringEnumConverter { AllowIntegerValues = false }, .. converters],
    });

    /// <summary>What is wrong, in words for authors: they know names and lines, not our types.</summary>
    public static string Explain(JsonException error)
    {
        var place = PlaceInFile().Match(error.Message);
        string text = place.Success ? error.Message[..place.Index] : error.Message;
        if (UnknownMember().Match(text) is { Success: true } member)
            return $"there is no field \"{member.Groups[1].Value}\"{Suggest(member.Groups[1].Value, _shared._members.GetValueOrDefault(member.Groups[2].Value))}";
        if (MissingMember().Match(text) is { Success: true } missing)
            return $"the field \"{missing.Groups[1].Value}\" is missing";
        // An unknown enum name only replaces the text and goes on to the last line, which puts the
        // field's name in front. Other conversion errors keep their text and get the name too.
        if (UnknownValue().Match(text) is { Success: true } value && FindEnum(value.Groups[2].Value) is { } kind)
            text = $"there is no \"{value.Groups[1].Value}\"{Suggest(value.Groups[1].Value, Enum.GetNames(kind))}";
        else if (!text.Contains(" convert", StringComparison.Ordinal))
            return text; // Where brackets or commas are wrong, the field before says nothing.
        return place.Groups[1].Length > 0 ? $"\"{place.Groups[1].Value}\": {text}" : text;
    }

    protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization memberSerialization)
    {
        // Members that cannot be written are dropped, so a file that sets one gets the error for
        // an unknown field, and suggestions leave it out.
        JsonProperty[] properties = [.. base.CreateProperties(type, memberSerialization).Where(static property => property.Writable)];
        _members[type.Name] = [.. properties.Select(static property => property.PropertyName!)];
        return properties;
    }

    /// <summary>
    /// Always means present and not null, even if a required member is declared nullable.
    /// DisallowNull lets the field be absent but not null. The rest may be either.
    /// </summary>
    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        if (member.IsDefined(typeof(RequiredMemberAttribute)))
            property.Required = Required.Always;
        else if (member is PropertyInfo info && RefusesNull(info))
            property.Required = Required.DisallowNull;
        return property;
    }

    /// <summary>The serialiser asks the parameter for its default, but the property whether it is needed.</summary>
    protected override JsonProperty CreatePropertyFromConstructorParameter(JsonProperty? matchingMemberProperty, ParameterInfo parameterInfo)
    {
        var property = base.CreatePropertyFromConstructorParameter(matchingMemberProperty, parameterInfo);
        if (parameterInfo.DefaultValue is not null and not DBNull)
            (property.DefaultValue, property.DefaultValueHandling) = (parameterInfo.DefaultValue, DefaultValueHandling.Populate);
        // A parameter without a default makes its field compulsory: DisallowNull becomes Always,
        // and a nullable one becomes AllowNull, which must be present but may be null. Always is
        // left alone, as AllowNull would loosen it.
        if (!parameterInfo.HasDefaultValue && matchingMemberProperty is { Required: not Required.Always })
            matchingMemberProperty.Required = matchingMemberProperty.Required == Required.DisallowNull ? Required.Always : Required.AllowNull;
        return property;
    }

    private bool RefusesNull(PropertyInfo info)
    {
        lock (_lock)
            return _nullability.Create(info).WriteState == NullabilityState.NotNull;
    }

    private static string Suggest(string name, string[]? known) => known is null ? "" : $"; {Spelling.Suggest(name, known)}";

    /// <summary>
    /// The message gives the full type name without its assembly, so the loaded assemblies are
    /// asked in turn.
    /// </summary>
    private static Type? FindEnum(string name) =>
        AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(name)).FirstOrDefault(static type => type?.IsEnum == true);

    /// <summary>
    /// The group holds what follows the last dot of the path: "text" for 'steps[2].text', and
    /// nothing for an empty path.
    /// </summary>
    [GeneratedRegex(@"\.? Path '(?:[^']*\.)?([^'.]*)', line \d+, position \d+\.$", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex PlaceInFile();

    /// <summary>
    /// The end anchor fits only after Explain has cut off the place.
    /// </summary>
    [GeneratedRegex("^Could not find member '(.*)' on object of type '(.*)'$", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex UnknownMember();

    [GeneratedRegex("^Required property '(.*?)' not found in JSON", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex MissingMember();

    [GeneratedRegex("^Error converting value \"(.*)\" to type '(.*)'$", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex UnknownValue();
}
