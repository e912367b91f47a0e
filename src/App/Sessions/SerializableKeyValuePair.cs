/*
 * Carries one state entry, written to JSON as "key" and "value".
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions;

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record SerializableKeyValuePair(string Key, string Value);
