using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.LocalServices.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Saving;

namespace Mirevo.Sessions.Profiles;

/// <summary>Brings the sessions on this computer in line with those of the learner's account, and the account with these.</summary>
internal sealed class ProgressExchange(UserProfile profile)
{
    private readonly MRXReporting _reporting = World.Current.Services.Get<MRXReporting>();

    /// <summary>As they were before.</summary>
    private readonly Dictionary<LocalSessionID, Session> _here = ScenarioManager.LoadSessionsFromLocalStorage()
        .GroupBy(LocalSessionID.Of).ToDictionary(static unit => unit.Key, static unit => unit.First());

    /// <param name="known">What the account has.</param>
    public void Apply(List<Session> known)
    {
        var units = known.Concat(_reporting.ReadMissed(profile.ID!)).GroupBy(LocalSessionID.Of);
        foreach (var unit in units)
            Take(UnitProgress.Choose(unit, static one => one.Progress, World.Current.Clock.UtcNow));
        foreach (var session in _here.Values.Where(one => one.UserID == profile.ID && IsFurther(one, known)))
            _reporting.SendLater(session); // Some backends keep whatever arrived last.
        _reporting.SendMissed().Forget("Sending what the account lacks");
    }

    private static bool IsFurther(Session here, List<Session> known) =>
        here.IsFurtherThan(known.Find(one => LocalSessionID.Of(one) == LocalSessionID.Of(here)) ?? new Session());

    private void Take(Session session)
    {
        session.UserID ??= profile.ID; // The backend alone has said that a unit is left out.
        if (_here.TryGetValue(LocalSessionID.Of(session), out var here) && here.CountsOver(session))
        {
            if (here.Skipped == session.Skipped || here.IsFurtherThan(session) || _reporting.HasMissed(here))
                return;
            here.Skipped = session.Skipped;
            session = here;
        }
        ScenarioManager.SaveSessionToLocalStorage(session);
        if (ScenarioManager.Instance?.Manifest.GetUnitInfoWithID(session.ScenarioID, allowNullResult: true) is null)
            Log.Warning("Profile", $"This app does not contain the module {session.ScenarioID} skipping");
        else
            profile.ModuleProgression.SetFromSession(session);
    }
}
