using Mirevo.Core.Errors;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions.Customisations;

/// <summary>Finds out before a unit begins whether this application has what its customisation asks for.</summary>
internal static class FlatCustomisationChecks
{
    public static bool Validate(CustomisationsStorage customisations) =>
        (customisations.GetCurrentCustomisationValue<CharacterInfo[]>(CustomisationsStorage.AVATARS_KEY) ?? []).All(HasPeople);

    private static bool HasPeople(CharacterInfo character)
    {
        if (!CastFiles.HasAvatar(character.AvatarID))
            return Fail(ErrorConsts.ROLEPLAY_AVATAR_UNAVAILABLE, $"Missing avatar bank ID: {character.AvatarID}");
        return string.IsNullOrEmpty(character.OutfitID) || CastFiles.HasOutfit(character.AvatarID!, character.OutfitID)
            || Fail(ErrorConsts.ROLEPLAY_OUTFIT_UNAVAILABLE, $"Missing outfit bank ID: {character.OutfitID}");
    }

    private static bool Fail(string code, string detail)
    {
        ErrorHandlingManager.Instance?.HandleError(code, detail);
        return false;
    }
}
