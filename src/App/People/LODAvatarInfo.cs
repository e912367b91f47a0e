using Mirevo.Engine.Packs;

namespace Mirevo.People;

/// <summary>Somebody who sits in audiences, with a light model for it. Some are also avatars that learners can choose.</summary>
public sealed record LODAvatarInfo(string ID, Gender Gender)
{
    public AssetReference AvatarAddressableReference => new("people", $"light/{ID}.glb");

    /// <summary>Finer meshes, without clips, for who is in no cast.</summary>
    public AssetReference CloseUpReference => new("people", $"near/{ID}.glb");
}
