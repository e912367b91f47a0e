using Mirevo.Backend.Accounts;
using Mirevo.Backend.Client;
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Profiles;

/// <summary>Brings a profile from the backend and back. A failure is logged and changes nothing.</summary>
internal sealed class ProfileExchange(UserProfile profile)
{
    /// <summary>The backend's sessions replace those on this computer.</summary>
    public async Task<ErrorCodes> Fetch(string userID)
    {
        if (!AppSettings.Features.Internet)
            return ErrorCodes.Connection;
        var reply = await DirectCalls.Get(PathOf(userID), RequestHeaders.Key());
        var (answer, problem) = reply.Read<GetUserProfileResponse>();
        if (answer is null || !TryRead(answer.Sessions, out var sessions, out problem))
            return Fail("Could not get profile for user from server", problem);
        if (UserProfileManager.Instance?.UserProfile != profile)
            return ErrorCodes.Unknown; // Somebody else has signed in meanwhile.
        profile.CompletedOnboarding = answer.CompletedOnboarding;
        profile.CurrentOutfit = answer.Outfit;
        profile.CurrentAvatar = answer.Avatar;
        profile.DisplayName = answer.DisplayName;
        profile.Agreements = (answer.Agreements ?? []).ToDictionary(
            static agreement => agreement.AgreementKey, static agreement => agreement.Value);
        profile.AwaitsServer = false;
        ReplaceSessions(sessions);
        return ErrorCodes.OK;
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
        return reply.Succeeded ? ErrorCodes.OK : Fail("Could not post profile to server: ", reply.Message);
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

    private static bool TryRead(string[] texts, out List<Session> sessions, out string problem)
    {
        sessions = [];
        problem = "";
        try
        {
            sessions.AddRange(texts.Select(Session.FromJson));
            return true;
        }
        catch (JsonException error)
        {
            problem = error.Message;
            return false;
        }
    }

    private void ReplaceSessions(List<Session> sessions)
    {
        ScenarioManager.DeleteSessionFromLocalStorage();
        foreach (var session in sessions)
        {
            ScenarioManager.SaveSessionToLocalStorage(session);
            if (ScenarioManager.Instance?.Manifest.GetUnitInfoWithID(session.ScenarioID, allowNullResult: true) is null)
                Log.Warning("Profile", $"This app does not contain the module {session.ScenarioID} skipping");
            else
                profile.ModuleProgression.SetFromSession(session);
        }
    }

    private static ErrorCodes Fail(string what, string problem)
    {
        Log.Error("Profile", what + problem);
        return ErrorCodes.Unknown;
    }

    private static string PathOf(string userID) => $"users/{Escape(userID)}/profile";

    private static string Escape(string? id) => Uri.EscapeDataString(id ?? "");
}
