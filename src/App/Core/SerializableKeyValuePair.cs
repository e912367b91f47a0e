/*
 * Pairs two texts, which JSON names "key" and "value".
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Core;

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record SerializableKeyValuePair(string Key, string Value);
