/*
 * Answers requests made on the scenario manager by handing them to the objects that do the work.
 * Questions about units, onboarding, session start and unit texts go through the instance to its
 * catalogue, manifest, onboarding, starting and texts members. Saved sessions and the launch count
 * need no instance: they are reached through SessionFiles.Current and the learner's stay, looked
 * up again at each call. Nothing is stored here, so a change in behaviour mostly belongs in the
 * object that answers; CreateBaseSession alone runs several steps, ending with a saved session.
 */
using Mirevo.Sessions.Saving;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions;

/// <summary>What others ask the <see cref="ScenarioManager"/> for, and who answers.</summary>
public static class ScenarioManagerNames
{
    /// <summary>
    /// Members without static are called on a manager, the static ones on the type itself, as in
    /// ScenarioManager.GetSessionPath(id), so those need no manager at hand.
    /// </summary>
    extension(ScenarioManager units)
    {
        /// <inheritdoc cref="UnitCatalogue.Find"/>
        public UnitInfo? GetUnitInfoByID(string unitID) => units.Catalogue.Find(unitID);

        // The spread copies the manifest's units into a new list at each call, so a caller may
        // sort or shorten it without changing the manifest.
        public List<UnitInfo> GetAllUnits() => [.. units.Manifest.Units];

        /// <inheritdoc cref="UnitCatalogue.GetUnlocked"/>
        public IReadOnlyList<UnitInfo> GetUnlockedUnits() => units.Catalogue.GetUnlocked();

        public IReadOnlyList<UnitInfo> GetUnlockedUnitsInSeries(string seriesID) => units.Catalogue.GetUnlockedInSeries(seriesID);

        public IReadOnlyList<string> GetAllSeriesIDs() => units.Catalogue.GetSeries();

        public UnitInfo? GetOnboardingUnitInfoForUnit(string unitID) => units.Onboarding.FindFor(unitID);

        /// <inheritdoc cref="Onboarding.IsNeededFor"/>
        public bool ShouldWeRunOnboardingForUnit(UnitInfo targetUnit, Session? session) =>
            units.Onboarding.IsNeededFor(targetUnit, session);

        /// <inheritdoc cref="Onboarding.RunsBeforeChosenUnit"/>
        public bool IsCurrentlyRunningPreOnboarding() => units.Onboarding.RunsBeforeChosenUnit;

        /// <inheritdoc cref="SessionStart.CreateOrResume"/>
        public Task CreateOrResumeSession() => units.Starting.CreateOrResume();

        /// <inheritdoc cref="SessionStart.Open"/>
        public void CreateCurrentSession(UnitInfo unitInfo, bool loadFromFile) => units.Starting.Open(unitInfo, loadFromFile);

        /// <inheritdoc cref="UnitTexts.Load"/>
        public void LoadUnitLocalisations(Scenario scenario) => units.Texts.Load(scenario);

        /// <inheritdoc cref="UnitTexts.Unload"/>
        public void UnloadModuleLocalisations(Scenario? scenario) => units.Texts.Unload(scenario);

        /// <summary>Those of the learner who is here now.</summary>
        public static int GetNumOfUnitLaunchesThisAppSession() => Stay.OfLearner.Get<UnitLaunches>().Count;

        /// <inheritdoc cref="SessionFiles.PathOf"/>
        public static string GetSessionPath(LocalSessionID localSessionID) => SessionFiles.Current.PathOf(localSessionID);

        /// <inheritdoc cref="SessionFiles.Read"/>
        public static Session? LoadSessionFromLocalStorage(string path) => SessionFiles.Current.Read(path);

        /// <inheritdoc cref="SessionFiles.Save"/>
        public static string SaveSessionToLocalStorage(Session session) => SessionFiles.Current.Save(session);

        public static List<Session> LoadSessionsFromLocalStorage() => SessionFiles.Current.ReadAll();

        /// <inheritdoc cref="SessionFiles.DeleteAll"/>
        public static void DeleteSessionFromLocalStorage() => SessionFiles.Current.DeleteAll();

        /// <summary>Makes a session and keeps it, without playing the unit.</summary>
        public static Session CreateBaseSession(string scenarioID, string? unitID, string? assignmentID, bool skipped)
        {
            var session = Session.ForLearner(scenarioID, unitID, assignmentID);
            // Set before Save, since a flag changed afterwards would be in the returned object but
            // not in what was saved.
            session.Skipped = skipped;
            SessionFiles.Current.Save(session);
            return session;
        }
    }
}
