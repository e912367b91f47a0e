using System.Reflection;
using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Core.Content;

/// <summary>Reads authored objects by their C# declaration: unknown, missing and empty members are errors.</summary>
public sealed class StrictContracts : DefaultContractResolver
{
    private readonly NullabilityInfoContext _nullability = new();

    private StrictContracts() => NamingStrategy = new CamelCaseNamingStrategy();

    public static JsonSerializer MakeSerializer(params JsonConverter[] converters) => JsonSerializer.Create(new()
    {
        ContractResolver = new StrictContracts(),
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
        else if (member is PropertyInfo info && _nullability.Create(info).WriteState == NullabilityState.NotNull)
            property.Required = Required.DisallowNull;
        return property;
    }
}
