using Mirevo.Accounts;
using Mirevo.Backend.Client;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.Sessions.Reporting;
using Newtonsoft.Json;

namespace Mirevo.App.Tests.Accounts;

/// <summary>Robin leaves the computer to Sam while the backend has trouble.</summary>
public sealed class TwoLearnersTests : IDisposable
{
    private readonly TestApp _app = new("deploymentOption=localhost-class");
    private readonly TestBackend _backend;

    public TwoLearnersTests()
    {
        _backend = new TestBackend(_app, ContentFolder.Root);
        _app.Launch();
        _backend.Connect();
    }

    private static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    /// <param name="signsOut">Otherwise the next code is entered over the account that is there.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NothingOfTheFirstReachesTheSecondAlthoughEachRequestFailsOnce(bool signsOut)
    {
        Assert.Equal(ErrorCodes.OK, Redeem(DemoData.Codes[0]));
        Assert.Equal("robin", Profile.ID);
        string session = Play();
        Profile.UserSubmitResponseToAgreement("robins-agreement", true);
        Profile.CurrentOutfit = "robins-outfit";
        UserProfileManager.Instance!.Save(syncToServer: false);
        Assert.Contains(session, Everything());
        if (signsOut)
        {
            LicenseManager.LeaveAccount();
            _app.RunFrame();
            _backend.Connect();
        }

        foreach (string path in new[] { "/auth", "/users", "/devices", "/sessions", "/events", "/courses", "/classes" })
            _backend.Faults.Add(new Fault { Path = path, Status = 500 });
        Assert.NotEqual(ErrorCodes.OK, Redeem(DemoData.Codes[2]));
        Assert.Equal(ErrorCodes.OK, Redeem(DemoData.Codes[2]));

        Assert.Equal("sam", Profile.ID);
        Assert.DoesNotContain(session, Everything());
        Assert.DoesNotContain("robin", Everything(), StringComparison.OrdinalIgnoreCase);
        Assert.DoesNotContain("interviews", Everything(), StringComparison.OrdinalIgnoreCase);
        Assert.NotEqual(session, Play());
    }

    private ErrorCodes Redeem(string code) => _backend.Finish(LicenseManager.Instance!.RedeemCode(code));

    /// <returns>The id that the backend gave, if it gave one.</returns>
    private string Play()
    {
        var session = ScenarioManager.CreateBaseSession("first-minute", null, null, skipped: false);
        if (_backend.Finish(ReportingTasks.StartSession("first-minute", null, null)))
            session.ID = ReportingManager.Handler.GetCurrentSession();
        ScenarioManager.SaveSessionToLocalStorage(session);
        return session.ID ?? "";
    }

    /// <summary>What the application knows of whoever uses it, and what it would show or send.</summary>
    private static string Everything() => string.Join('\n',
    [
        JsonConvert.SerializeObject(Profile),
        JsonConvert.SerializeObject(AppSettings.Persistent),
        SecurePlayerPrefs.GetString("userProfile"),
        ReportingManager.Handler.GetCurrentSession(),
        $"{ContentTracker.Current.ClassID}",
        .. ScenarioManager.LoadSessionsFromLocalStorage().Select(Session.ToJson),
    ]);
}
