using Mirevo.People;
using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection;

/// <summary>The clothes that a unit asks for.</summary>
internal static class DressCode
{
    /// <summary>A category of outfits; empty for any clothes.</summary>
    public static string Of(UnitInfo unit) => unit.Type == UnitType.Simulator
        ? CustomisationsStorage.Current.GetCurrentCustomisationValue(CustomisationsStorage.ROLEPLAY_OUTFIT_CATEGORY_KEY, "")!
        : unit.Scenario!.OutfitCategory;

    /// <summary>An onboarding asks the learner by itself.</summary>
    public static bool IsMet(UnitInfo unit) => unit.IsOnboardingUnit
        || ScenarioManager.Instance!.ShouldWeRunOnboardingForUnit(unit, null)
        || IsWorn(unit);

    /// <summary>The learner's own clothes suit the unit.</summary>
    public static bool IsWorn(UnitInfo unit) =>
        OutfitBank_v05.Current.DoesOutfitMatchCategory(UserProfileManager.Instance!.UserProfile.CurrentOutfit, Of(unit));
}
