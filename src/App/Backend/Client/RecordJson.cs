/*
 * Both writers share the camel-case naming of SmallNames and differ only in null texts: for a
 * record whose Name is null, Write gives {"name":null} and WriteWithEmptyTexts gives {"name":""}.
 * EmptyTexts does this by wrapping the value provider of each string member in EmptyForNull.
 */
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Backend.Client;

/// <summary>Writes request bodies as the backend reads them: the names of members begin small, those in maps stay as they are.</summary>
internal static class RecordJson
{
    /// <summary>
    /// Kept for all calls, because a resolver caches the contracts that it builds by reflection.
    /// </summary>
    private static readonly JsonSerializerSettings _withNulls = new() { ContractResolver = new SmallNames() };
    private static readonly JsonSerializerSettings _withEmptyTexts = new() { ContractResolver = new EmptyTexts() };

    public static string Write(object record, Formatting formatting = Formatting.None) =>
        JsonConvert.SerializeObject(record, formatting, _withNulls);

    /// <summary>A missing text is an empty one.</summary>
    public static string WriteWithEmptyTexts(object record) => JsonConvert.SerializeObject(record, _withEmptyTexts);

    private class SmallNames : DefaultContractResolver
    {
        public SmallNames() => NamingStrategy = new CamelCaseNamingStrategy();
    }

    private sealed class EmptyTexts : SmallNames
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
        {
            var property = base.CreateProperty(member, memberSerialization);
            // Goes by the member's declared type, so nulls inside lists or maps of strings are
            // still written as null.
            if (property.PropertyType == typeof(string))
                property.ValueProvider = new EmptyForNull(property.ValueProvider!);
            return property;
        }
    }

    private sealed class EmptyForNull(IValueProvider inner) : IValueProvider
    {
        public object GetValue(object target) => inner.GetValue(target) ?? "";

        public void SetValue(object target, object? value) => inner.SetValue(target, value);
    }
}
