using Mirevo.Core.Content;

namespace Mirevo.Core.Settings;

/// <summary>The keys that all installations shared before each made its own: content/older_store.json.</summary>
public sealed record OlderStoreKeys
{
    public required string Password { get; init; }

    public required string Salt { get; init; }

    public static OlderStoreKeys Load() => ContentFile.Read<OlderStoreKeys>("older_store.json");

    public TextCipher MakeCipher() => new(Password, Salt);
}
