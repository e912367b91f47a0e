using Newtonsoft.Json;

namespace Mirevo.Engine.Packs.Catalogues;

/// <summary>A file that somebody offers.</summary>
/// <param name="Path">Within its pack, with "/" between folders.</param>
/// <param name="Size">Bytes.</param>
/// <param name="Hash">SHA-256 in lower-case hexadecimal digits.</param>
public sealed record PackFile(
    [property: JsonProperty("path", Required = Required.Always)] string Path,
    [property: JsonProperty("size", Required = Required.Always)] long Size,
    [property: JsonProperty("hash", Required = Required.Always)] string Hash);
