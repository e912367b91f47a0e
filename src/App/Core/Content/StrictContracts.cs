using System.Reflection;
using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Core.Content;

/// <summary>Reads authored objects by their C# declaration: unknown, missing and empty members are errors.</summary>
public sealed class StrictContracts : DefaultContractResolver
{
    /// <summary>What it finds out about a type serves all files.</summary>
    private static readonly StrictContracts _shared = new();

    private readonly NullabilityInfoContext _nullability = new();
    private readonly Lock _lock = new(); // Files are read on several threads, and that context serves one at a time.

    private StrictContracts() => NamingStrategy = new CamelCaseNamingStrategy();

    public static JsonSerializer MakeSerializer(params JsonConverter[] converters) => JsonSerializer.Create(new()
    {
        ContractResolver = _shared,
        MissingMemberHandling = MissingMemberHandling.Error,
        Converters = [new StringEnumConverter { AllowIntegerValues = false }, .. converters],
    });

    protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization memberSerialization) =>
        [.. base.CreateProperties(type, memberSerialization).Where(static property => property.Writable)];

    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        if (member.IsDefined(typeof(RequiredMemberAttribute)))
            property.Required = Required.Always;
        else if (member is PropertyInfo info && RefusesNull(info))
            property.Required = Required.DisallowNull;
        return property;
    }

    private bool RefusesNull(PropertyInfo info)
    {
        lock (_lock)
            return _nullability.Create(info).WriteState == NullabilityState.NotNull;
    }
}
