using Mirevo.Backend.Client;
using Mirevo.Engine;
using Mirevo.Sessions.Reporting;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Profiles;

/// <summary>Brings a profile from the backend and back. A failure is logged and changes nothing.</summary>
internal sealed class ProfileExchange(UserProfile profile)
{
    private static MRXReporting Reporting => World.Current.Services.Get<MRXReporting>();

    /// <summary>Takes over what the learner has done on other computers. Where they are further on this one, it is sent again.</summary>
    public async Task<ErrorCodes> Fetch(string userID, CancellationToken token = default)
    {
        if (!AppSettings.Features.Internet)
            return ErrorCodes.Connection;
        var (answer, sessions, problem) = Read(await Ask(userID, token));
        if (answer is null)
            return Fail("Could not get profile for user from server", problem);
        if (UserProfileManager.Instance?.UserProfile != profile)
            return ErrorCodes.Unknown; // Somebody else has signed in meanwhile.
        Apply(answer);
        (profile.DisplayName, profile.AwaitsServer) = (answer.DisplayName, false);
        new ProgressExchange(profile).Apply(sessions);
        return ErrorCodes.OK;
    }

    /// <summary>Gives the profile what somebody has practised here before they signed in. Their account gets it unless it is further.</summary>
    public void TakeAlong(UserProfile before)
    {
        profile.Shared = before.Shared;
        (profile.StandingEyeHeight, profile.ShoulderWidth, profile.SittingHeight) = (before.StandingEyeHeight, before.ShoulderWidth, before.SittingHeight);
        foreach (var session in ScenarioManager.LoadSessionsFromLocalStorage())
        {
            // What they have started again is the practice, not what is in their account.
            (session.UserID, session.ID, session.RestartDateTime) = (profile.ID, null, null);
            ScenarioManager.SaveSessionToLocalStorage(session);
            profile.ModuleProgression.SetFromSession(session);
            Reporting.SendLater(session);
        }
    }

    /// <summary>Sends what was changed here. The account is asked first, as it may have been changed elsewhere.</summary>
    public async Task<ErrorCodes> Post(string userID)
    {
        const string Problem = "Could not post profile to server: ";
        if (!AppSettings.Features.Internet)
            return ErrorCodes.Connection;
        var (answer, _, problem) = Read(await Ask(userID));
        if (answer is null)
            return Fail(Problem, problem);
        var known = Apply(answer);
        var own = (profile.Shared with { CompletedOnboarding = profile.HasCompletedOnboarding() }).FillFrom(known);
        var body = new PostUserProfileRequest(
            own.Avatar,
            own.Outfit,
            own.CompletedOnboarding,
            [],
            [.. own.Agreements.Select(static entry => new KeyValueStringBoolean(entry.Key, entry.Value))]);
        var reply = await DirectCalls.Post(PathOf(userID), RequestHeaders.Key(), body);
        if (!reply.HasArrived)
            return Fail(Problem, reply.Message);
        profile.Account = own;
        return ErrorCodes.OK;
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

    /// <summary>How far a learner is by their account; null if it does not answer.</summary>
    public static async Task<List<Session>?> ReadSessions(string userID)
    {
        var reply = await Ask(userID);
        var (answer, sessions, _) = Read(reply);
        bool isUnknown = reply.Status == 404; // Whoever has no account is no further there.
        return answer is not null || isUnknown ? sessions : null;
    }

    private static Task<RestReply> Ask(string userID, CancellationToken token = default) =>
        DirectCalls.Get(PathOf(userID), RequestHeaders.Key(), token: token);

    /// <returns>No answer if it cannot be read.</returns>
    private static (GetUserProfileResponse? Answer, List<Session> Sessions, string Problem) Read(RestReply reply)
    {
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

    /// <returns>What the account has.</returns>
    private AccountProfile Apply(GetUserProfileResponse answer)
    {
        var now = new AccountProfile
        {
            Avatar = NullIfEmpty(answer.Avatar),
            Outfit = NullIfEmpty(answer.Outfit),
            CompletedOnboarding = answer.CompletedOnboarding,
            Agreements = (answer.Agreements ?? []).Where(static entry => entry is { AgreementKey: not null })
                .GroupBy(static entry => entry.AgreementKey).ToDictionary(static key => key.Key, static key => key.Last().Value),
        };
        profile.Shared = profile.Shared.Merge(profile.Account ?? new AccountProfile(), now);
        return profile.Account = now;
    }

    private static string? NullIfEmpty(string? text) => string.IsNullOrEmpty(text) ? null : text;

    private static ErrorCodes Fail(string what, string problem)
    {
        Log.Error("Profile", what + problem);
        return ErrorCodes.Unknown;
    }

    private static string PathOf(string userID) => $"users/{Escape(userID)}/profile";

    private static string Escape(string? id) => Uri.EscapeDataString(id ?? "");
}
