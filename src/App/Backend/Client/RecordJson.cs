using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Backend.Client;

/// <summary>Writes request bodies as the backend reads them: names begin small, a missing text is an empty one.</summary>
internal static class RecordJson
{
    private static readonly JsonSerializerSettings _settings = new() { ContractResolver = new EmptyTexts() };

    public static string Write(object record) => JsonConvert.SerializeObject(record, _settings);

    private sealed class EmptyTexts : CamelCasePropertyNamesContractResolver
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
        {
            var property = base.CreateProperty(member, memberSerialization);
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
