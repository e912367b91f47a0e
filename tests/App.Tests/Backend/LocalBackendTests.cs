using Mirevo.Accounts;
using Mirevo.Backend;
using Mirevo.Roleplay;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.App.Tests.Backend;

public sealed class LocalBackendTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ADeviceThatNeverSignedInPlaysWhatItsOwnBackendOffersWithoutANetwork()
    {
        StartWithBackend();

        Assert.StartsWith("http://127.0.0.1:", Keys.MirevoRegionalEndpoint.Value, StringComparison.Ordinal);
        Assert.Contains("first-minute", AppSettings.Persistent.Content);
        Assert.True(AppSettings.Features.Internet);

        _app.Restart();
        AppSettings.Persistent.DeviceSessionToken = "signed in";
        AppSettings.Persistent.Content = ["first-minute"];
        StartWithBackend();

        Assert.Equal(["first-minute"], AppSettings.Persistent.Content);
    }

    [Fact]
    public void TheBackendHearsAtTheNextStartThatAGuestIsGone()
    {
        StartWithBackend();
        var guest = LicenseManager.Instance!.CreateGuestUser();
        _app.RunUntil(() => guest.IsCompleted);
        UserProfileManager.Instance!.UserProfile.SignInTime -= TimeSpan.FromDays(1);
        UserProfileManager.Instance.SaveToDevice();

        _app.Restart();
        StartWithBackend();

        Assert.False(UserProfileManager.Instance!.UserSignedIn);
        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text == "A learner signed out"));
        Assert.False(SystemUIManager.PopupShowing);
    }

    [Fact]
    public void ADamagedDatabaseGivesWayToANewOne()
    {
        string folder = Path.Combine(_app.World.Services.Get<ApplicationFolders>().PersistentData, "services");
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, "mirevo.db"), new string('x', 5000));

        StartWithBackend();

        Assert.True(AppSettings.Features.HasLocalBackend);
        Assert.True(File.Exists(Path.Combine(folder, "mirevo.db.damaged")));
    }

    [Fact]
    public void WhereAScriptAnswersOnlyItsLanguagesCanBeChosenForATalk()
    {
        Assert.Equal(10, RoleplayLanguages.OfferedLanguageCodes.Count);
        StartWithBackend();
        Keys.RoleplayLanguage.Set("es-ES"); // From a time with a language model.
        Assert.Equal(["en-US", "en-GB", "fr-FR", "fr-CA", "de-DE"], RoleplayLanguages.OfferedLanguageCodes);
        Assert.Equal("en-US", RoleplayLanguages.Current);
        Keys.RoleplayLanguage.Set("fr-ca");
        Assert.Equal("fr-CA", RoleplayLanguages.Current);
    }

    [Fact]
    public void ALearnerWhoseServicesCannotStartHearsWhyAndGoesOnOffline()
    {
        File.WriteAllText(Path.Combine(_app.World.Services.Get<ApplicationFolders>().PersistentData, "services"), "in the way");
        _app.World.StopsOnErrors = false;
        _app.World.Services.Add(new LocalBackend(_app.World.Services.Get<ApplicationFolders>()));
        _app.Launch();

        _app.WaitFor("Mirevo cannot read its data");
        _app.Run(1);
        _app.Press("Go on offline");
        _app.RunUntil(static () => StepSequencer.Instance!.CurrentStep!.Name != "logo");
        Assert.False(AppSettings.Features.Internet);
    }

    private void StartWithBackend()
    {
        AppSettings.Features.Internet = false;
        _app.World.Services.Add(new LocalBackend(_app.World.Services.Get<ApplicationFolders>()));
        _app.Launch();
        _app.RunUntil(static () => StepSequencer.Instance?.CurrentStep is not null);
    }
}
