/*
 * Turns one unit, with or without the class assignment that gave it, into what a menu shows and
 * into the selection that is played next. UnitOffers creates the offers; Describe supplies the
 * texts and picture, and GetState the status, percentage and restart option. Both read the profile
 * and storage at each call, so nothing is cached here. Select only writes to
 * ContentTracker.Current and starts nothing itself.
 */
using Mirevo.Selection.Cards;
using Mirevo.Sessions;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection;

/// <summary>A unit that the learner may choose.</summary>
/// <param name="Assignment">What gave it to them, if a class did.</param>
public sealed record UnitOffer(UnitInfo Unit, Assignment? Assignment = null) : IOffer
{
    private static ModuleProgression Progress => UserProfileManager.Instance!.UserProfile.ModuleProgression;

    /// <summary>
    /// Exercises and onboarding units fail the pattern, so they count as open without the profile
    /// manager being asked.
    /// </summary>
    public bool IsLocked => Unit is { Type: not UnitType.Exercise, IsOnboardingUnit: false }
        && UserProfileManager.Instance!.IsUnitLocked(Unit.ID);

    /// <summary>0 to 100: what the learner has played.</summary>
    public float Percentage => Progress.Get(Unit.ID, null, Assignment?.ID);

    /// <summary>A class that gets the unit customised finds it by what its teacher calls it.</summary>
    public UnitDescription Describe()
    {
        // Title and description switch together: both come from the digest if there is one, else
        // from the unit. The other fields are the unit's in either case.
        var digest = CustomisationsStorage.Current.GetCustomisationDigest(Assignment?.GetCustomisationId() ?? "");
        return new UnitDescription
        {
            Title = digest is null ? Unit.GetDisplayName() : TextUtils.AsLiteral(digest.Title()),
            Description = digest is null
                ? Localisation.GetText($"manifest/{Unit.ID}/description")
                : TextUtils.AsLiteral(digest.Description()),
            Image = Unit.PreviewImagePath,
            PartnerLogo = Unit.PartnerLogo is { } logo ? Path.Combine(Unit.Folder, logo) : null,
            Duration = Unit.Duration,
            CaptionsAvailable = Unit.CaptionsAvailable,
            LlmUsage = Unit.LlmUsage,
        };
    }

    /// <summary>
    /// CanRestart asks for completion without the assignment, while the status asks with it, so the
    /// two can differ for the same unit.
    /// </summary>
    public UnitState GetState() => new(
        GetStatus(),
        Percentage,
        CanRestart: Unit.CanRestartUnit && Progress.HasCompleted(Unit.ID, null, null));

    /// <summary>Notes that the learner wants to play it.</summary>
    public void Select(bool isRestart = false)
    {
        var selection = ContentTracker.Current;
        selection.SelectedUnitID = Unit.ID;
        selection.SelectedAssignmentID = Assignment?.ID;
        selection.SelectedCustomisationID = Assignment?.GetCustomisationId();
        // Clears what an earlier choice from a course left, since BranchOnCompletionNode reads
        // both values to look up progress.
        selection.SelectedCourseID = selection.SelectedUniquePathwayUnitID = null;
        selection.RestartUnit = isRestart;
    }

    private StatusUI.Status GetStatus()
    {
        // The order decides: a locked unit shows as locked even if it is also not on the device.
        if (IsLocked)
            return StatusUI.Status.Locked;
        if (!UnitLoader.IsHere(Unit))
            return StatusUI.Status.Download;
        // With UnlockCheckpoints on, a completed unit still shows as Play.
        return !Keys.UnlockCheckpoints.Value && Progress.HasCompleted(Unit.ID, null, Assignment?.ID)
            ? StatusUI.Status.Complete
            : StatusUI.Status.Play;
    }
}
