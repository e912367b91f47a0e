using Mirevo.Backend.Client;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;

namespace Mirevo.Accounts;

/// <summary>The account of this device: signs it and its learners in.</summary>
public sealed partial class LicenseManager : Singleton<LicenseManager>
{
    private static readonly TextSetting[] _region = [Keys.RegionCode, Keys.MirevoRegionalEndpoint, Keys.MirevoRegionalApikey];

    private static DeploymentOptions Deployment => DeploymentOptions.Current;

    private static string DeviceType => AppSettings.Platform.ToString();

    /// <summary>Signs in with the short code that a teacher or coach gave out. Its first character names the region.</summary>
    /// <param name="token">Cancelled if the learner does not wait for it. They can also go back while they are asked something.</param>
    public async Task<ErrorCodes> RedeemCode(string code, CancellationToken token = default)
    {
        if (!AppSettings.Features.Internet)
            return ErrorCodes.Connection;
        return await InRegion(code[..1], async () =>
        {
            var body = new AppLoginWithCodeRequest(code, DeviceType, AppSettings.DeviceID);
            var reply = await DirectCalls.Post(AppLoginWithCodeRequest.Url(), RequestHeaders.Key(), body, token);
            return reply.Read<AppLoginResponse>().Record is { } login
                ? await new SignIn(login, code, token).Finish()
                : Explain(reply, "The code login");
        });
    }

    /// <summary>Signs in with what a device-management launcher handed over.</summary>
    public async Task<ErrorCodes> AppLoginIntegratorStore(
        string integratorKey, string launchUri, string organizationKey, string userID)
    {
        return await InRegion(ExternalLaunch.Current.Link.GetQueryParameter("region"), async () =>
        {
            if (new[] { integratorKey, launchUri, organizationKey, userID }.Any(string.IsNullOrEmpty))
                return ErrorCodes.MissingIntentParameters;
            var body = new AppLoginWithIntegratorKey(
                integratorKey, AppSettings.DeviceID, DeviceType, launchUri, organizationKey, userID);
            var reply = await DirectCalls.Post(AppLoginWithIntegratorKey.Url(), RequestHeaders.Key(), body);
            return reply.Read<AppLoginResponse>().Record is { } login
                ? await new SignIn(login, code: "").Finish()
                : reply.Status == 0 ? ErrorCodes.Connection : ErrorCodes.CodeNotAccepted;
        });
    }

    /// <summary>Makes a guest on the device's account. The device keeps the account's token.</summary>
    public async Task<ErrorCodes> CreateGuestUser(CancellationToken token = default)
    {
        var (guest, problem) = await RequestGuest(AppSettings.Persistent.AccountID, token);
        if (guest is null)
            return problem;
        if (UserProfileManager.Instance is not { } profiles)
            return ErrorCodes.Unknown;
        profiles.MakeRoom();
        profiles.CreateGuestUserProfile(guest.User, "");
        profiles.UserProfile.UserSessionConfig.SetAvailableContent(guest.Content);
        profiles.Save(syncToServer: false);
        AppSettings.ClearLocalOperationMode();
        return ErrorCodes.OK;
    }

    /// <summary>Whoever is signed in here stays so: the guest is only known to the backend.</summary>
    internal static async Task<(CreateGuestUserResponse? Guest, ErrorCodes Problem)> RequestGuest(string account, CancellationToken token)
    {
        if (!AppSettings.Features.Internet)
            return (null, ErrorCodes.Connection);
        var body = new CreateGuestUserRequest(DeviceType, AppSettings.DeviceID, account);
        var reply = await DirectCalls.Post(CreateGuestUserRequest.Url(), RequestHeaders.Key(), body, token);
        return reply.Read<CreateGuestUserResponse>().Record is { } guest ? (guest, ErrorCodes.OK) : (null, Explain(reply, "Create Guest User"));
    }

    /// <summary>Forgets the learner, who may not be the last one here, and begins anew.</summary>
    public static void SignOut()
    {
        ForgetLearner();
        ApplicationRestart.Run();
    }

    /// <summary>The computer keeps its account. Whoever calls this begins anew.</summary>
    public static void ForgetLearner()
    {
        // Signed out first: the backend needs to know whom.
        ReportingManager.Handler.SignOut();
        UserProfileManager.Instance?.Reset();
    }

    /// <summary>
    /// Forgets the learner with their account and all settings: the way out of an error that comes with the account itself. Several
    /// still use the computer if they did before.
    /// </summary>
    public static void LeaveAccount()
    {
        string? usage = ConfigManager.FindIn(Layer.Persistent, Keys.UsageMode);
        ReportingManager.Handler.SignOut();
        Instance?.Reset();
        if (usage is not null)
        {
            Keys.UsageMode.Set(usage, Layer.Persistent);
            ConfigManager.SavePersistent();
        }
        ApplicationRestart.Run();
    }

    protected override void OnStart() => ErrorHandlingManager.Instance?.SetAction(ErrorButtonType.Logout, LeaveAccount);

    private static ErrorCodes Explain(RestReply reply, string what)
    {
        Log.Warning("Account", $"{what} failed: {reply.Message} => {reply.LogText}");
        return reply.Status switch
        {
            0 => ErrorCodes.Connection,
            403 => ErrorCodes.CodeNotAccepted,
            _ => ErrorCodes.Unknown,
        };
    }

    /// <summary>Signs in at the region's backend. Without success, the application goes back to the one that it had.</summary>
    private static async Task<ErrorCodes> InRegion(string? region, Func<Task<ErrorCodes>> signIn)
    {
        if (string.IsNullOrEmpty(region) || Deployment.IsLocal)
            return await signIn();
        var before = _region.Select(static key => (key, value: ConfigManager.FindIn(Layer.Persistent, key))).ToList();
        var result = ErrorCodes.Unknown;
        try
        {
            result = await GetRegionData(region);
            if (result == ErrorCodes.OK)
                result = await signIn();
            return result;
        }
        finally
        {
            foreach (var (key, value) in result == ErrorCodes.OK ? [] : before)
            {
                key.Unset(Layer.Persistent);
                if (value is not null)
                    key.Set(value, Layer.Persistent);
            }
        }
    }

    /// <summary>Points the application to the region's backend.</summary>
    private static async Task<ErrorCodes> GetRegionData(string region)
    {
        var headers = RequestHeaders.Key(NetworkConnections.Service.Global);
        var reply = await DirectCalls.Get(Accounts.GetRegionData.Path(region), headers, NetworkConnections.Service.Global);
        var (data, problem) = reply.Read<GetRegionData>();
        if (data is null)
        {
            Log.Warning("Account", $"Failed retrieving region data: {problem} => {reply.LogText}");
            return reply.Status == 0 ? ErrorCodes.Connection : ErrorCodes.CodeNotAccepted;
        }
        Keys.RegionCode.Set(region, Layer.Persistent);
        Keys.MirevoRegionalEndpoint.Set(data.Url, Layer.Persistent);
        Keys.MirevoRegionalApikey.Set(data.Apikey, Layer.Persistent);
        return ErrorCodes.OK;
    }
}
