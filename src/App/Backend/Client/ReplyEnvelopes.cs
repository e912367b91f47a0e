using Newtonsoft.Json;

namespace Mirevo.Backend.Client;

/// <summary>Most replies carry their record or list in this.</summary>
public sealed record APIDataWrapper<T>([property: JsonProperty("data")] T? Data);

/// <summary>Flat customisations come in this.</summary>
public sealed record APIMsgWrapper<T>([property: JsonProperty("msg")] T? Msg);
