using Mirevo.Backend.Client;
using Mirevo.Engine;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Saving;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Profiles;

/// <summary>Brings a profile from the backend and back. A failure is logged and changes nothing.</summary>
internal sealed class ProfileExchange(UserProfile profile)
{
    /// <summary>The backend's sessions replace those on this computer.</summary>
    /// <param name="keepsOwn">What the user did on this computer counts as well, and goes first.</param>
    public async Task<ErrorCodes> Fetch(string userID, bool keepsOwn = false)
    {
        if (!AppSettings.Features.Internet)
            return ErrorCodes.Connection;
        var (answer, sessions, problem) = await Read(userID);
        if (answer is null)
            return Fail("Could not get profile for user from server", problem);
        if (UserProfileManager.Instance?.UserProfile != profile)
            return ErrorCodes.Unknown; // Somebody else has signed in meanwhile.
        Apply(answer, own: keepsOwn ? profile : new UserProfile());
        var own = World.Current.Services.Get<MRXReporting>().ReadMissed(userID);
        if (keepsOwn)
            own.AddRange(ScenarioManager.LoadSessionsFromLocalStorage().Where(session => session.UserID == userID));
        // What the backend has never heard of may be old practice, with which the account is further.
        ReplaceSessions([.. sessions, .. own.Where(session => session.ID is not null || !IsAsFar(sessions, session))]);
        return ErrorCodes.OK;
    }

    /// <summary>Takes over what the learner has done on other computers meanwhile.</summary>
    public async Task CatchUp()
    {
        if (await ReadSessions(profile.ID!) is not { } sessions || UserProfileManager.Instance?.UserProfile != profile)
            return;
        foreach (var session in sessions)
        {
            var here = ScenarioManager.Instance?.GetSession(LocalSessionID.Of(session));
            if (here is null || AgeAndLength(here).CompareTo(AgeAndLength(session)) < 0)
                Keep(session);
        }
    }

    /// <summary>
    /// Gives the profile what somebody has practised here before they signed in: the backend gets it as new sessions. Where their
    /// account is further with a unit, that stays.
    /// </summary>
    public async Task TakeAlong(UserProfile before)
    {
        (profile.CurrentAvatar, profile.CurrentOutfit) = (before.CurrentAvatar, before.CurrentOutfit);
        (profile.CompletedOnboarding, profile.Agreements) = (before.CompletedOnboarding, before.Agreements);
        (profile.StandingEyeHeight, profile.ShoulderWidth, profile.SittingHeight) = (before.StandingEyeHeight, before.ShoulderWidth, before.SittingHeight);
        var known = await ReadSessions(profile.ID!);
        var reporting = World.Current.Services.Get<MRXReporting>();
        foreach (var session in ScenarioManager.LoadSessionsFromLocalStorage())
        {
            if (known is not null && IsAsFar(known, session))
                continue;
            (session.UserID, session.ID) = (profile.ID, null);
            ScenarioManager.SaveSessionToLocalStorage(session);
            profile.ModuleProgression.SetFromSession(session);
            reporting.SendLater(session, isUnsure: known is null);
        }
        UserProfileManager.Instance?.SaveToDevice(); // Whatever happens now, it is theirs, and nobody sends it twice.
    }

    public async Task<ErrorCodes> Post(string userID)
    {
        if (!AppSettings.Features.Internet)
            return ErrorCodes.Connection;
        var body = new PostUserProfileRequest(
            profile.CurrentAvatar,
            profile.CurrentOutfit,
            profile.HasCompletedOnboarding(),
            [],
            [.. profile.Agreements.Select(static entry => new KeyValueStringBoolean(entry.Key, entry.Value))]);
        var reply = await DirectCalls.Post(PathOf(userID), RequestHeaders.Key(), body);
        return reply.HasArrived ? ErrorCodes.OK : Fail("Could not post profile to server: ", reply.Message);
    }

    /// <summary>Asks for the class and what it may play.</summary>
    public async Task<ErrorCodes> FetchConfig()
    {
        var config = profile.UserSessionConfig;
        string path = $"users/{Escape(profile.ID)}/sessionConfig?classLearner={Escape(config.ClassLearnerId)}";
        var reply = await DirectCalls.Get(path, RequestHeaders.Full());
        var (answer, problem) = reply.Read<GetUserSessionConfigResponse>();
        if (answer is null)
            return Fail("Could not get user session config from server: ", problem);
        if (!AppSettings.KioskMode)
            config.SetAvailableContent(string.Join(',', answer.ModuleSelection ?? []));
        config.ClassName = answer.ClassName;
        config.ClassLearnerId = answer.ClassLearnerId;
        config.DataSharing = answer.DataSharing;
        return ErrorCodes.OK;
    }

    /// <summary>What the backend knows of a user; null if it does not answer.</summary>
    public static async Task<List<Session>?> ReadSessions(string userID)
    {
        if (!AppSettings.Features.Internet)
            return null;
        var (answer, sessions, _) = await Read(userID);
        return answer is null ? null : sessions;
    }

    /// <summary>One of the known sessions has come as far in the same unit, or further.</summary>
    public static bool IsAsFar(List<Session> known, Session session) => known.Exists(
        one => LocalSessionID.Of(one) == LocalSessionID.Of(session) && one.PercentageComplete() >= session.PercentageComplete());

    /// <returns>No answer if it cannot be read.</returns>
    private static async Task<(GetUserProfileResponse? Answer, List<Session> Sessions, string Problem)> Read(string userID)
    {
        var reply = await DirectCalls.Get(PathOf(userID), RequestHeaders.Key());
        var (answer, problem) = reply.Read<GetUserProfileResponse>();
        return answer is not null && TryRead(answer.Sessions, out var sessions, out problem) ? (answer, sessions, "") : (null, [], problem);
    }

    private static bool TryRead(string?[]? texts, out List<Session> sessions, out string problem)
    {
        sessions = [];
        problem = "";
        try
        {
            sessions.AddRange((texts ?? []).OfType<string>().Select(Session.FromJson));
            return true;
        }
        catch (JsonException error)
        {
            problem = error.Message;
            return false;
        }
    }

    private void Apply(GetUserProfileResponse answer, UserProfile own)
    {
        profile.CompletedOnboarding = own.CompletedOnboarding || answer.CompletedOnboarding;
        profile.CurrentOutfit = own.CurrentOutfit ?? answer.Outfit;
        profile.CurrentAvatar = own.CurrentAvatar ?? answer.Avatar;
        profile.DisplayName = answer.DisplayName;
        var agreements = new Dictionary<string, bool>();
        foreach (var (key, value) in (answer.Agreements ?? []).Where(static entry => entry is { AgreementKey: not null }))
            agreements[key] = value;
        foreach (var (key, value) in own.Agreements)
            agreements[key] = value;
        profile.Agreements = agreements;
        profile.AwaitsServer = false;
    }

    private void ReplaceSessions(List<Session> sessions)
    {
        ScenarioManager.DeleteSessionFromLocalStorage();
        profile.ModuleProgression = new ModuleProgression();
        // Of several for one unit the newest stays; of two copies of one session, that in which more was played, or which the
        // backend knows.
        foreach (var session in sessions.OrderBy(AgeAndLength).ThenBy(static one => one.ID is not null))
            Keep(session);
    }

    private static (DateTime, float) AgeAndLength(Session session) => (session.StartDateTime.ToUniversalTime(), session.SecondsPlayed);

    private void Keep(Session session)
    {
        ScenarioManager.SaveSessionToLocalStorage(session);
        if (ScenarioManager.Instance?.Manifest.GetUnitInfoWithID(session.ScenarioID, allowNullResult: true) is null)
            Log.Warning("Profile", $"This app does not contain the module {session.ScenarioID} skipping");
        else
            profile.ModuleProgression.SetFromSession(session);
    }

    private static ErrorCodes Fail(string what, string problem)
    {
        Log.Error("Profile", what + problem);
        return ErrorCodes.Unknown;
    }

    private static string PathOf(string userID) => $"users/{Escape(userID)}/profile";

    private static string Escape(string? id) => Uri.EscapeDataString(id ?? "");
}
