/*
 * Looks up the avatar and outfit of each person in the cast, as the last step of
 * FetchCustomisationData, when the values are already stored. The first person who lacks something
 * ends the search, so one error is shown at most; an empty cast passes.
 */
using Mirevo.Core.Errors;
using Mirevo.People;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions.Customisations;

/// <summary>Finds out before a unit begins whether this application has what its customisation asks for.</summary>
internal static class FlatCustomisationChecks
{
    public static bool Validate(CustomisationsStorage customisations) => customisations.FindCast().All(HasPeople);

    private static bool HasPeople(CharacterInfo character)
    {
        if (AvatarBank.Current.FindAvatarInfoByID(character.AvatarID) is null)
            return Fail(ErrorConsts.ROLEPLAY_AVATAR_UNAVAILABLE, $"Missing avatar bank ID: {character.AvatarID}");
        // An outfit is optional: without an ID the avatar alone decides.
        return string.IsNullOrEmpty(character.OutfitID) || OutfitBank_v05.Current.GetByID(character.OutfitID) is not null
            || Fail(ErrorConsts.ROLEPLAY_OUTFIT_UNAVAILABLE, $"Missing outfit bank ID: {character.OutfitID}");
    }

    /// <summary>
    /// Returns false so that a check can report and answer in one expression.
    /// </summary>
    private static bool Fail(string code, string detail)
    {
        ErrorHandlingManager.Instance?.HandleError(code, detail);
        return false;
    }
}
