using Mirevo.Sessions.Units;

namespace Mirevo.Avatars;

/// <content>Everybody in the scene, by the name of their character. Upper and lower case count the same.</content>
public sealed partial class AvatarManager
{
    public const string USER_AVATAR_NAME = "user";

    private readonly Dictionary<string, Avatar> _loadedAvatars = [];

    public IReadOnlyCollection<Avatar> LoadedAvatars => _loadedAvatars.Values;

    public bool IsAvatarLoaded(string name) => _loadedAvatars.ContainsKey(name.ToLowerInvariant());

    public bool IsUserAvatar(Avatar? avatar) => avatar is not null && avatar == UserAvatar;

    /// <param name="name">May hold placeholders of the session's state.</param>
    public Avatar? GetAvatar(string? name, bool errorOnNotFound = true) => null;

    public Avatar[] GetLoadedAvatars(bool includeUser) => [];

    /// <summary>Those whom one could see.</summary>
    /// <param name="includeUser">False leaves out the body that the learner is in, whosever it is.</param>
    public Avatar[] GetActiveAvatars(bool includeUser) => [];

    /// <summary>The body that the learner is in, which may be somebody else's for a while.</summary>
    public Avatar? GetCurrentlyEmbodiedAvatar() => UserAvatar;

    /// <summary>Who is nearest to the middle of the learner's view.</summary>
    public Avatar? GetLookedAtAvatar() => null;

    /// <summary>Makes somebody from a loaded entry of the <see cref="AvatarBank"/>, unless the character is there already.</summary>
    public Avatar? LoadAvatar(string avatarName, string avatarModelName) => null;

    /// <summary>Makes the cast of a unit, which stays away until <see cref="SetVisibleCast"/>.</summary>
    public void LoadCast(IEnumerable<CastMember> castMembers, bool removeUnusedAvatars)
    {
    }

    /// <summary>Recasts the characters whom the staging wants to be played by somebody else.</summary>
    public void RemapAvatars(Staging staging)
    {
    }

    /// <summary>Shows exactly these; the learner stays as they are.</summary>
    public void SetVisibleCast(IEnumerable<string> characters)
    {
    }

    public void UnloadAvatar(string name)
    {
    }

    public void UnloadAll(bool keepUser)
    {
    }
}
