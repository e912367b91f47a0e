using Mirevo.Engine.Packs;

namespace Mirevo.People;

/// <summary>Somebody who only sits in audiences. There is nothing but a light model of them.</summary>
public sealed record LODAvatarInfo(string ID, Gender Gender)
{
    public AssetReference AvatarAddressableReference => new("people", $"light/{ID}.glb");
}
