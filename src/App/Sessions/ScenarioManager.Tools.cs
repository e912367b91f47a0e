using Mirevo.Sessions.Saving;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions;

/// <content>For developer tools.</content>
public sealed partial class ScenarioManager
{
    /// <summary>Shown for units without checkpoints, in percent: they have begun.</summary>
    private const int Begun = 10;

    /// <summary>Makes a loaded unit the current one, without playing it and without the backend.</summary>
    /// <param name="loadFromFile">Goes on with the saved session, if there is one; otherwise a new one replaces it.</param>
    public void CreateCurrentSession(UnitInfo unitInfo, bool loadFromFile)
    {
        MVLogger.Log($"Create Current Session {unitInfo.ID} loadFromFile = {loadFromFile}");
        var scenario = unitInfo.Scenario ?? throw new InvalidOperationException($"Unit {unitInfo.ID} is not loaded.");
        UnloadCurrentSession();
        MakeCurrent(unitInfo);
        LoadUnitLocalisations(scenario);
        var selection = ContentTracker.Current;
        var (unitID, assignmentID) = (selection.SelectedUniquePathwayUnitID, selection.SelectedAssignmentID);
        if (!scenario.HasCheckpoints(ignoreNonMenuCheckpoints: false))
            Profile?.ModuleProgression.Update(unitInfo.ID, unitID, assignmentID, Begun, PercentageType.Absolute);
        if (loadFromFile && GetSession(new LocalSessionID(unitInfo.ID, assignmentID, unitID)) is { } saved)
        {
            CurrentSession = saved;
            PatchSession(saved, scenario);
            return;
        }
        CurrentSession = CreateSession(scenario, unitID, assignmentID);
        SaveCurrentSessionToLocalStorage();
    }
}
