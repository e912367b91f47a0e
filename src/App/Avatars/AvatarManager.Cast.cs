/*
 * Keeps the loaded avatars in one dictionary keyed by character name, where the learner's body
 * sits under "User" and is also held in UserAvatar. LoadAvatar adds entries and UnloadAvatar
 * removes them; casting, recasting and clearing all go through these two, which keeps the
 * dictionary and UserAvatar in step. A unit's cast is made inactive by LoadCast, may be recast by
 * RemapAvatars, and appears with SetVisibleCast. The lookups read the same dictionary to find
 * people by name, embodiment or direction of view.
 */
using Mirevo.Engine;
using Mirevo.People;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.Avatars;

/// <content>Everybody in the scene, by the name of their character. Upper and lower case count the same.</content>
public sealed partial class AvatarManager
{
    private const string UserName = "User";

    private readonly Dictionary<string, Avatar> _loadedAvatars = new(StringComparer.OrdinalIgnoreCase);

    public IReadOnlyCollection<Avatar> LoadedAvatars => _loadedAvatars.Values;

    public bool IsAvatarLoaded(string name) => _loadedAvatars.ContainsKey(name);

    public bool IsUserAvatar(Avatar? avatar) => avatar is not null && avatar == UserAvatar;

    /// <param name="name">May hold placeholders of the session's state.</param>
    public Avatar? GetAvatar(string? name, bool errorOnNotFound = true)
    {
        // Placeholders are filled in before the lookup, so keys are plain character names. The
        // flag only governs logging; a miss returns null either way.
        string key = Expand(name);
        if (_loadedAvatars.TryGetValue(key, out var found))
            return found;
        // A missing "User" is not logged, because the learner can be without a body.
        if (errorOnNotFound && string.IsNullOrWhiteSpace(key))
            Log.Warning("Avatars", "Requested avatar name is empty or null.");
        else if (errorOnNotFound && !key.Equals(UserName, StringComparison.OrdinalIgnoreCase))
            Log.Warning("Avatars", $"Requested avatar '{key}' was not found in loaded avatars {string.Join(',', _loadedAvatars.Keys)}");
        return null;
    }

    public Avatar[] GetLoadedAvatars(bool includeUser) => [.. LoadedAvatars.Where(one => includeUser || one != UserAvatar)];

    /// <summary>Those whom one could see.</summary>
    /// <param name="includeUser">False leaves out the body that the learner is in, whosever it is.</param>
    public Avatar[] GetActiveAvatars(bool includeUser)
    {
        // With the learner included this is null, which no loaded avatar equals, so only the
        // active state filters.
        var embodied = includeUser ? null : GetCurrentlyEmbodiedAvatar();
        return [.. LoadedAvatars.Where(one => one.Object.ActiveInTree && one != embodied)];
    }

    /// <summary>The body that the learner is in, which may be somebody else's for a while.</summary>
    public Avatar? GetCurrentlyEmbodiedAvatar()
    {
        Avatar? found = null;
        foreach (var one in _loadedAvatars.Values)
        {
            // The first embodied avatar found wins and each further one is logged. If nobody is
            // embodied, the result falls back to the learner's own body, which can be null.
            if (one.EmbodiedByUser && found is not null)
                Log.Error("Avatars", "Multiple avatars embodied at the same time!");
            else if (one.EmbodiedByUser)
                found = one;
        }
        return found ?? UserAvatar;
    }

    /// <summary>Who is nearest to the middle of the learner's view.</summary>
    public Avatar? GetLookedAtAvatar()
    {
        if (UserAvatar is null || PlayerRigManager.Instance?.ActiveRig is not { } rig)
            return null;
        var (eyes, gaze) = (UserAvatar.HeadTransform.Position, rig.EyeTransform.Forward);
        // The score is the cosine of the angle between the gaze and the direction to a head, so
        // distance does not count: somebody 20° off scores about 0.94 and beats somebody nearer at
        // 60° with 0.5. Zero or less means beside or behind the learner. With nobody left, the
        // default tuple gives null.
        return GetActiveAvatars(includeUser: false)
            .Select(one => (Avatar: one, Score: Vector3.Dot(gaze, Vector3.Normalize(one.HeadTransform.Position - eyes))))
            .Where(static one => one.Score > 0)
            .OrderByDescending(static one => one.Score).FirstOrDefault().Avatar;
    }

    /// <summary>Makes somebody from a loaded entry of the <see cref="AvatarBank"/>, unless the character is there already.</summary>
    public Avatar? LoadAvatar(string avatarName, string avatarModelName)
    {
        // A name that is taken returns its present avatar even if another model is asked for; to
        // change the model, unload the name first.
        if (_loadedAvatars.TryGetValue(avatarName, out var known))
            return known;
        if (AvatarBank.Current.GetAvatarInfoByID(avatarModelName) is not { } info)
            return null;
        if (Packs.FindAvatar(info.ID) is not { } model)
        {
            Log.Error("Avatars", $"{avatarName}: the model of \"{info.ID}\" is not loaded");
            // Outside content, a learner's avatar whose model is not loaded is also cleared from
            // the profile; inside content the choice is kept.
            if (avatarName == UserName && StepSequencer.Instance is not { InsideContent: true })
                Profile.ClearAvatar();
            return null;
        }
        var avatar = _loadedAvatars[avatarName] = AvatarBody.Make(model, info, avatarName, Object);
        avatar.EyesAndHead?.UpdateStareIntensity();
        if (avatarName == UserName)
            UserAvatar = avatar;
        return avatar;
    }

    /// <summary>Makes the cast of a unit, which stays away until <see cref="SetVisibleCast"/>.</summary>
    public void LoadCast(IReadOnlyCollection<CastMember> castMembers, bool removeUnusedAvatars)
    {
        // The filter runs lazily, one member at a time, so a character listed twice is made once,
        // from the first entry that loads.
        foreach (var member in castMembers.Where(member => !IsAvatarLoaded(member.Character)))
        {
            // A twin takes the bank ID of the learner's present body, so that body has to be
            // loaded before the cast.
            string id = member.BankID == AvatarBank.USER_AVATAR_TWIN_ID ? UserAvatar?.AvatarBankID ?? "" : member.BankID;
            if (LoadAvatar(member.Character, id) is not { } avatar)
            {
                Log.Error("Avatars", $"Nobody can play {member.Character}: there is no \"{id}\"");
                continue;
            }
            avatar.AnimationSet = member.CustomAnimationSet ?? avatar.AnimationSet;
            avatar.IsDisabled = member.Wheelchair;
            avatar.Object.ActiveSelf = false;
        }
        if (!removeUnusedAvatars)
            return;
        // Ignores case like the dictionary does; otherwise "anna" in the cast would not protect a
        // loaded "Anna" from removal.
        var needed = castMembers.Select(static member => member.Character).ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach (var avatar in GetLoadedAvatars(includeUser: false).Where(one => !needed.Contains(one.Object.Name)))
            UnloadAvatar(avatar.Object.Name);
    }

    /// <summary>Recasts the characters whom the staging wants to be played by somebody else. If they cannot come, it stays as it was.</summary>
    public async Task RemapAvatars(Staging staging)
    {
        for (int i = 0; i < staging.NumCharacters; i++)
        {
            if (Expand(staging.CharacterRemap(i)) is not { Length: > 0 } id)
                continue;
            // The new model is loaded before the old avatar is removed, so a failed load leaves
            // the character as it was.
            if (await Packs.LoadAvatarAsync(id) is { Passed: false } failure)
            {
                Log.Error("Avatars", $"Nobody else can play {staging.Characters[i]}: {failure.Message}");
                continue;
            }
            // Has to come before LoadAvatar, which would otherwise return the old avatar under
            // this name.
            UnloadAvatar(staging.Characters[i]);
            LoadAvatar(staging.Characters[i], id);
        }
    }

    /// <summary>Shows exactly these; the learner stays as they are.</summary>
    public void SetVisibleCast(IEnumerable<string> characters)
    {
        var shown = characters.Select(Expand).ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, avatar) in _loadedAvatars.Where(one => one.Value != UserAvatar))
        {
            avatar.Object.ActiveSelf = shown.Contains(name);
            // Being active is not enough for somebody hidden earlier, so that state is lifted too.
            if (avatar.Object.ActiveSelf)
                avatar.SetHidden(false);
        }
    }

    public void UnloadAvatar(string name)
    {
        if (!_loadedAvatars.Remove(name, out var avatar))
            return;
        if (avatar == UserAvatar)
        {
            // Listeners run while UserAvatar still holds the body, though a lookup by name no
            // longer finds it.
            RaiseEmbodimentChange(avatar, false);
            UserAvatar = null;
        }
        avatar.Object.ActiveSelf = false;
        avatar.Object.Destroy();
    }

    public void UnloadAll(bool keepUser)
    {
        // GetLoadedAvatars returns a new array, so removing entries during the loop does not
        // disturb it.
        foreach (var avatar in GetLoadedAvatars(includeUser: !keepUser))
            UnloadAvatar(avatar.Object.Name);
    }

    /// <summary>
    /// Without a current session the name stays as written, and null becomes an empty string.
    /// </summary>
    private static string Expand(string? name) => ScenarioManager.Instance?.CurrentSession is { } session
        ? Mustache.Replace(name ?? "", session.GetStates())
        : name ?? "";
}
