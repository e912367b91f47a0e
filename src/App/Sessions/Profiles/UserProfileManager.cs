using System.Collections;
using Mirevo.Backend.Client;
using Mirevo.Backend.Endpoints;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Reporting;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Profiles;

/// <summary>Keeps the profile of whoever uses the application, on this computer and at the backend.</summary>
public sealed partial class UserProfileManager : Singleton<UserProfileManager>
{
    /// <summary>A plain preference: the picture of the organisation that whoever is signed in belongs to.</summary>
    public const string Logo = "logo";

    private const string USER_PROFILE_PREF_KEYS = "userProfile";
    private const float SecondsBetweenAttempts = 30;

    private (UserProfile Profile, Task<bool> Task)? _sending;

    /// <summary>The profile was deleted, or the backend has sent it: the learner may have another body now.</summary>
    public event Action? OnProfileReplaced;

    public UserProfile UserProfile
    {
        get;
        private set
        {
            field = value;
            AppSettings.IsSignedIn = UserSignedIn;
        }
    } = null!;

    /// <summary>Learners do not get to know their hands.</summary>
    public bool SkipAvatarSetup { get; init; }

    public bool UserSignedIn => UserProfile.Type != UserProfile.UserType.Anon;

    /// <summary>A stored profile that cannot be read gives way to an empty one.</summary>
    public void LoadFromDevice()
    {
        UserProfile = ReadStored() ?? new UserProfile();
        if (UserProfile is { Type: UserProfile.UserType.Enrolled, Account: null, AwaitsServer: false, HasNews: false })
            UserProfile.Account = UserProfile.Shared; // An older version has sent it.
        MVLogger.Log("Loaded the user profile from this device");
        if (!UserSignedIn)
            TakeBackPractice(); // Something has ended the application before it was back.
        UserProfile.ModuleProgression.BuildFromSavedSessions();
        DashboardReporter.Conceal(UserProfile.DisplayName);
        DashboardReporter.UpdateProfileInformation(UserProfile.ID, UserProfile.Type.ToString());
    }

    public void SaveToDevice()
    {
        SecurePlayerPrefs.SetString(USER_PROFILE_PREF_KEYS, JsonConvert.SerializeObject(UserProfile));
        SecurePlayerPrefs.Save();
    }

    /// <param name="syncToServer">Also sends what the backend keeps of a signed-in user.</param>
    public void Save(bool syncToServer)
    {
        UserProfile.HasNews |= syncToServer && UserSignedIn;
        SaveToDevice();
        DashboardReporter.Conceal(UserProfile.DisplayName);
        DashboardReporter.UpdateProfileInformation(UserProfile.ID, UserProfile.Type.ToString());
        if (syncToServer && UserSignedIn)
            SendToAccount().Forget("Posting the profile");
    }

    /// <summary>Sends what the backend does not know of the profile yet.</summary>
    /// <returns>False if something is left that only this computer knows. Whoever asks while it is on its way waits with the others.</returns>
    public Task<bool> SendToAccount()
    {
        if (_sending is not { Task.IsCompleted: false } sending || sending.Profile != UserProfile)
            _sending = sending = (UserProfile, Send(UserProfile));
        return sending.Task;
    }

    /// <summary>The backend has lost what it knew of the user: it gets the profile and all sessions as new ones.</summary>
    public void SendEverything()
    {
        foreach (var session in ScenarioManager.LoadSessionsFromLocalStorage())
        {
            session.ID = null;
            ScenarioManager.SaveSessionToLocalStorage(session);
            World.Services.Get<MRXReporting>().SendLater(session);
        }
        (UserProfile.Account, UserProfile.HasNews) = (null, true);
        SaveToDevice();
    }

    /// <summary>
    /// Deletes everything of the user from this computer. What was practised without an account before they signed in is back
    /// afterwards.
    /// </summary>
    public void Reset()
    {
        bool wasSignedIn = UserSignedIn;
        Forget();
        if (wasSignedIn)
            TakeBackPractice();
        OnProfileReplaced?.Invoke();
    }

    /// <summary>Whoever has practised here without an account goes on with that.</summary>
    public void CreateAnonUserProfile()
    {
        var profile = TakeBackPractice() || !UserSignedIn ? UserProfile : new UserProfile();
        profile.DisplayName = "";
        Start(profile);
    }

    public void CreateGuestUserProfile(string userID, string userName) =>
        Start(new UserProfile { Type = UserProfile.UserType.Guest, ID = userID, DisplayName = userName });

    /// <summary>The user is signed in at once; what the backend knows of them follows.</summary>
    /// <param name="takesPracticeAlong">What was practised here without an account was theirs, and belongs to it from now on.</param>
    /// <param name="config">Whatever ends the application meanwhile, they are in their class.</param>
    /// <param name="isGuest">Of a class.</param>
    public async Task<ErrorCodes> LoadEnrolledUserProfile(
        string userID, string userName, bool takesPracticeAlong = false, UserSessionConfig? config = null, bool isGuest = false)
    {
        var before = UserProfile;
        takesPracticeAlong &= UserProfile.Type != UserProfile.UserType.Enrolled;
        if (!takesPracticeAlong)
        {
            PutPracticeBy();
            // What somebody else has played stays theirs, whatever the backend answers.
            if (UserProfile.ID != userID)
                ForgetSessions();
        }
        UserProfile = new UserProfile
        {
            Type = isGuest ? UserProfile.UserType.Guest : UserProfile.UserType.Enrolled,
            ID = userID,
            DisplayName = userName,
            UserSessionConfig = config ?? new(),
            AwaitsServer = true,
        };
        var exchange = new ProfileExchange(UserProfile); // Somebody else may sign in meanwhile.
        if (takesPracticeAlong)
            exchange.TakeAlong(before);
        else
            UserProfile.ModuleProgression.BuildFromSavedSessions(); // What is left is theirs.
        SaveToDevice(); // Whatever happens now, they are here, and nobody sends their practice twice.
        await World.Services.Get<MRXReporting>().SendMissed();
        var result = await exchange.Fetch(userID);
        if (takesPracticeAlong && result == ErrorCodes.OK)
            Save(syncToServer: true);
        SaveToDevice();
        OnProfileReplaced?.Invoke();
        return result;
    }

    /// <summary>Brings the profile's avatar, agreements and sessions in line with those of the backend.</summary>
    public Task<ErrorCodes> GetProfileFromServer(string userID) => new ProfileExchange(UserProfile).Fetch(userID);

    public Task<ErrorCodes> PostProfileToServer(string userID) => new ProfileExchange(UserProfile).Post(userID);

    /// <summary>Asks the backend for the user's class and what it may play.</summary>
    public async Task<ErrorCodes> GetConfigSession()
    {
        var result = await new ProfileExchange(UserProfile).FetchConfig();
        if (result == ErrorCodes.OK)
            Save(syncToServer: false);
        return result;
    }

    /// <summary>Asks for it again if the sign-in was cut off before there was an answer.</summary>
    public Task CompleteConfigSession() =>
        UserProfile.UserSessionConfig is { ClassLearnerId.Length: > 0, ClassName: null or "" } ? GetConfigSession() : Task.CompletedTask;

    public void ClearCompletedOnboarding()
    {
        UserProfile.CompletedOnboarding = false;
        SaveToDevice();
    }

    protected override void OnCreate() => UserProfile = new UserProfile();

    protected override void OnStart()
    {
        var console = World.Services.Get<DeveloperConsole>();
        console.Register("LISTMODULEPROGRESS", "List the progress of all units",
            () => MVLogger.Info("Profile", UserProfile.ModuleProgression.GetDebugOutput()));
        console.Register("RESETINDUCTION", "Let the induction run again", () => UserProfile.CompletedOnboarding = false);
        StartRoutine(CatchUpCR());
    }

    private static UserProfile? ReadStored()
    {
        string stored = SecurePlayerPrefs.GetString(USER_PROFILE_PREF_KEYS);
        try
        {
            return JsonConvert.DeserializeObject<UserProfile>(stored);
        }
        catch (JsonException error)
        {
            MVLogger.Error("Profile", $"User Profile is broken! {error.Message}");
            return null;
        }
    }

    private async Task<bool> Send(UserProfile profile)
    {
        while (profile.HasNews)
        {
            if (profile.AwaitsServer || !AppSettings.Features.Internet)
                return false;
            var result = await new ProfileExchange(profile).Post(profile.ID!);
            MVLogger.Log($"Profile Post Result: {result}", LogClassification.Network);
            if (result != ErrorCodes.OK)
                return false;
            profile.HasNews = !profile.Shared.IsIn(profile.Account!); // It may have changed meanwhile.
            if (profile == UserProfile)
                SaveToDevice();
        }
        return true;
    }

    private void Forget()
    {
        if (UserSignedIn)
            Preferences.DeleteKey(Logo);
        ForgetSessions();
        UserProfile = new UserProfile();
        Stay.OfLearner.End();
        if (AppSettings.SharedDevice) // The next one may have no account. Whoever had none may have left some before others came here.
            DirectCalls.Post(PostForgetDocuments.Url(), RequestHeaders.Full()).Forget("Deleting slides");
        ContentTracker.Current.ClassID = null;
        ContentTracker.Current.UserContentMode = ContentTracker.Mode.Unknown;
        SaveToDevice();
    }

    private void ForgetSessions()
    {
        ScenarioManager.DeleteSessionFromLocalStorage();
        World.Services.Get<MRXReporting>().ForgetSession();
    }

    /// <summary>
    /// Whoever signed in while the backend gave no profile gets it later, between two units; and what did not reach the
    /// backend is sent again.
    /// </summary>
    private IEnumerator CatchUpCR()
    {
        while (true)
        {
            yield return Wait.RealSeconds(SecondsBetweenAttempts);
            if (UserProfile.AwaitsServer && ScenarioManager.Instance is { CurrentSession: null })
                yield return CatchUp();
            else
                yield return SendToAccount();
        }
    }

    private void Start(UserProfile profile)
    {
        UserProfile = profile;
        SaveToDevice();
    }
}
