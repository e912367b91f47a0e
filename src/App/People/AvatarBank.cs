using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Packs;

namespace Mirevo.People;

/// <summary>Everybody who can be in a scene: the file content/people/avatars.json.</summary>
public sealed partial record AvatarBank
{
    public const string File = "people/avatars.json";

    /// <summary>In place of an avatar's id, whichever avatar the learner has chosen.</summary>
    public const string USER_AVATAR_TWIN_ID = "User_Twin_Avatar*";

    public static AvatarBank Current => World.Current.Services.Get<AvatarBank>();

    public IReadOnlyList<AvatarInfo> AvatarInfos { get; init; } = [];

    /// <summary>Those whom audiences are made of.</summary>
    public IReadOnlyList<LODAvatarInfo> Audience { get; init; } = [];

    public required string DefaultFemaleVoiceProfile { get; init; }

    /// <summary>Also for everybody who is not female.</summary>
    public required string DefaultMaleVoiceProfile { get; init; }

    public static AvatarBank Load() => ContentFile.Read<AvatarBank>(File);

    /// <summary>Upper and lower case count the same.</summary>
    public AvatarInfo? FindAvatarInfoByID(string? id) => string.IsNullOrWhiteSpace(id)
        ? null
        : AvatarInfos.FirstOrDefault(info => info.ID.Equals(id, StringComparison.OrdinalIgnoreCase));

    /// <summary>As <see cref="FindAvatarInfoByID"/>, but reports a miss.</summary>
    public AvatarInfo? GetAvatarInfoByID(string? id)
    {
        var info = FindAvatarInfoByID(id);
        if (info is null && id != USER_AVATAR_TWIN_ID)
            Log.Error("Avatars", $"Could not find avatar with id: {id}");
        return info;
    }

    /// <summary>Where the models of a cast lie. Who is not known here is left out.</summary>
    public AssetReference[] GetAvatarReferencesFromStrings(IReadOnlyCollection<string> avatars) =>
        [.. AvatarInfos.Where(info => avatars.Contains(info.ID)).Select(static info => info.AvatarAddressableReference)];

    /// <summary>Those whom learners can be.</summary>
    public IReadOnlyList<AvatarInfo> GetUserAvatars() =>
        [.. AvatarInfos.Where(static info => info.CanBeUser && info.PartOfBuild && info.IsV05Avatar())];

    /// <summary>The learner can stay who they are. They keep somebody whom nobody is offered any longer.</summary>
    public bool IsAvatarAvailable(string? id) => AvatarInfos.Any(info => info.ID == id && info.CanBeUser && info.IsV05Avatar());

    public string ResolveVoiceProfile(AvatarInfo info) => info switch
    {
        { VoiceProfile.Length: > 0 } => info.VoiceProfile,
        { Gender: Gender.Female } => DefaultFemaleVoiceProfile,
        _ => DefaultMaleVoiceProfile,
    };
}
