using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.Sessions;

/// <summary>Learners who are new here first learn how to use the application, in a unit that runs before the chosen one.</summary>
public sealed class Onboarding(ScenarioManager units)
{
    /// <summary>It runs in front of the chosen unit.</summary>
    public bool RunsBeforeChosenUnit =>
        units.CurrentUnitInfo is { IsOnboardingUnit: true } unit && units.LaunchSettings?.UnitInfo != unit;

    private static UserProfile? Profile => UserProfileManager.Instance?.UserProfile;

    public UnitInfo? FindFor(string unitID) => units.Manifest.GetOnboardingUnitFor(unitID);

    /// <summary>What must be here before the unit can be played; null if the learner knows it.</summary>
    public UnitInfo? FindPendingFor(UnitInfo unit) =>
        unit.IsOnboardingUnit || Profile?.HasCompletedOnboarding() == true ? null : FindFor(unit.ID);

    /// <param name="session">What was saved of the unit, if anything.</param>
    public bool IsNeededFor(UnitInfo unit, Session? session) =>
        !unit.IsOnboardingUnit
        && session is not { PassedCheckpoints.Count: > 0 }
        && Profile is { } profile
        && !profile.HasCompletedOnboarding()
        && FindFor(unit.ID) is { } onboarding
        && !profile.ModuleProgression.HasCompletedAny(onboarding.ID);

    /// <summary>The current unit is over. Only an onboarding is noted.</summary>
    public void CompleteUnit()
    {
        if (units.CurrentUnitInfo is { IsOnboardingUnit: true })
            MarkAsCompleted();
    }

    /// <summary>Ends the onboarding, and plays the chosen unit.</summary>
    /// <param name="token">The learner may leave before that begins.</param>
    public async Task CompleteAndContinue(bool marksAsCompleted, CancellationToken token)
    {
        if (units is not { CurrentUnitInfo: { IsOnboardingUnit: true } onboarding, LaunchSettings.UnitInfo.Scenario: not null })
        {
            MVLogger.Log(
                $"We aren't running an onboarding module. Current module is: {units.CurrentUnitInfo?.ID}", LogClassification.Error);
            return;
        }
        StepSequencer.Instance?.AbortCurrentSequence();
        if (marksAsCompleted)
            MarkAsCompleted();
        units.CurrentSession?.Complete();
        units.SaveCurrentSessionToLocalStorage();
        await ReportingTasks.CompleteSession(onboarding.ID);
        token.ThrowIfCancellationRequested();
        await units.Starting.BeginChosenUnit(existing: null);
        await units.LaunchModuleAsync();
    }

    private static void MarkAsCompleted()
    {
        if (Profile is not { } profile)
            return;
        profile.CompletedOnboarding = true;
        UserProfileManager.Instance?.Save(syncToServer: true);
    }
}
