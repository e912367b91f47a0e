/*
 * Starts the whole app with a LocalBackend and checks what a learner gets from it, also when its
 * database, a settings file or its folder is damaged. A test prepares the data folder or plays a
 * first run, starts through StartWithBackend, and then reads settings, log lines or texts on the
 * screen. Restart keeps the data on the device, so a second start meets what the first one left.
 * Where a test changes the database file itself, the world is disposed and the connection pools
 * are cleared before.
 */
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
        // A token and a content list are set before the second start, which must then leave the
        // list of a signed-in device as it is.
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
        // The sign-in is moved back by a day and saved before the restart, so the next start reads
        // a guest whose time is over.
        UserProfileManager.Instance!.UserProfile.SignInTime -= TimeSpan.FromDays(1);
        UserProfileManager.Instance.SaveToDevice();

        _app.Restart();
        StartWithBackend();

        Assert.False(UserProfileManager.Instance!.UserSignedIn);
        // The backend hears of it only while frames run, so the log is awaited before the check
        // that no popup bothered the learner.
        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text == "A learner signed out"));
        Assert.False(SystemUIManager.PopupShowing);
    }

    [Fact]
    public void ADamagedDatabaseGivesWayToANewOne()
    {
        string folder = Path.Combine(_app.World.Services.Get<ApplicationFolders>().PersistentData, "services");
        Directory.CreateDirectory(folder);
        // 5000 times the same letter is no SQLite header, so the file cannot be opened as a
        // database. It must be kept beside the new one with ".damaged" added to its name.
        File.WriteAllText(Path.Combine(folder, "mirevo.db"), new string('x', 5000));

        StartWithBackend();

        Assert.True(AppSettings.Features.HasLocalBackend);
        Assert.True(File.Exists(Path.Combine(folder, "mirevo.db.damaged")));
    }

    /// <summary>All rows are whole then, but whoever looks for one stumbles.</summary>
    [Fact]
    public void ADatabaseWithADamagedIndexGivesWayToo()
    {
        StartWithBackend();
        _app.World.Dispose();
        // Pooled connections keep the file open after they are disposed. They have to go before
        // its bytes are changed.
        Microsoft.Data.Sqlite.SqliteConnection.ClearAllPools();
        string path = Path.Combine(_app.Folder, "data", "services", "mirevo.db");
        using (var connection = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={path};Pooling=False"))
        {
            connection.Open();
            using var command = connection.CreateCommand();
            // The row gives the index an entry to damage. The checkpoint moves it from the
            // write-ahead log into the main file, the only one that is read below.
            command.CommandText = """
                INSERT INTO Sessions (ID, User, Module, Unit, Assignment, ClassLearner, DeviceType, Skipped, Updated) VALUES ('1', 'somebody', '', '', '', '', '', 0, 0);
                PRAGMA wal_checkpoint(TRUNCATE);
                """;
            command.ExecuteNonQuery();
        }
        byte[] bytes = File.ReadAllBytes(path);
        const int PageSize = 4096;
        const byte IndexLeaf = 10;
        // Finds a page that begins as an index leaf and holds the user's name. The table's own
        // page has the name too but another first byte, so it is passed over.
        int page = Enumerable.Range(0, bytes.Length / PageSize).First(i => bytes[i * PageSize] == IndexLeaf && bytes.AsSpan(i * PageSize, PageSize).IndexOf("somebody"u8) >= 0);
        // Turns the first letter from "s" into "t": the index now says "tomebody" while the row
        // still says "somebody". The length stays the same, so the page keeps its form.
        bytes[page * PageSize + bytes.AsSpan(page * PageSize, PageSize).IndexOf("somebody"u8)]++;
        File.WriteAllBytes(path, bytes);

        _app.Restart();
        StartWithBackend();
        Assert.True(File.Exists($"{path}.damaged"));
    }

    /// <summary>Some page inside is damaged, which shows only when somebody needs it.</summary>
    [Fact]
    public void WhatADatabaseHasLostOfTheLearnerIsToldAnew()
    {
        StartWithBackend();
        var signIn = LicenseManager.Instance!.RedeemCode(LocalServices.DemoData.Codes[2]);
        _app.RunUntil(() => signIn.IsCompleted);
        var session = ScenarioManager.CreateBaseSession("first-minute", null, null, skipped: false);
        session.PassCheckpoint("arrive", 25, completeLastCheckpoint: true, PercentageType.Absolute);
        session.CompleteLastCheckpoint();
        // Stands for the ID under which the lost database knew the session. The copy saved on the
        // device must have another one in the end.
        session.ID = "known before";
        ScenarioManager.SaveSessionToLocalStorage(session);
        _app.World.Dispose();
        Microsoft.Data.Sqlite.SqliteConnection.ClearAllPools();
        using (var file = File.OpenWrite(Path.Combine(_app.Folder, "data", "services", "mirevo.db")))
        {
            // Leaves the first two pages, 8192 bytes, so that the file still begins as a database,
            // and overwrites the 20 pages after them.
            file.Position = 2 * 4096;
            file.Write(Enumerable.Repeat((byte)0xFF, 20 * 4096).ToArray());
        }

        _app.Restart();
        StartWithBackend();
        _app.WaitFor("A damaged file was replaced");
        _app.Run(1);
        _app.Press("OK");
        _app.Run(35); // What waits is sent.
        // The profile is loaded again only after the log tells of a state, so the 25 checked below
        // is read after that report.
        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.Contains(": state of")));
        var again = UserProfileManager.Instance!.LoadEnrolledUserProfile("sam", "Sam");
        _app.RunUntil(() => again.IsCompleted);
        Assert.Equal(25, UserProfileManager.Instance.UserProfile.ModuleProgression.Get("first-minute", null, null));
        Assert.NotEqual("known before", Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage()).ID);
    }

    [Theory]
    [InlineData("""{ "chatKey": null }""", null)]
    [InlineData("{\n\"chatKey\": 5 }", "line 2")]
    [InlineData("{\n\n,", "line 3")]
    [InlineData(null, "cannot read")]
    public void NoMistakeInAFileStopsTheStartAndTheLearnerReadsWhereItIs(string? text, string? expected)
    {
        string folder = Directory.CreateDirectory(Path.Combine(_app.Folder, "data", "services")).FullName;
        // A folder with the file's name exists but cannot be read as a file.
        if (text is null)
            Directory.CreateDirectory(Path.Combine(folder, "speech.json"));
        else
            File.WriteAllText(Path.Combine(folder, "speech.json"), text);

        StartWithBackend();

        Assert.True(AppSettings.Features.HasLocalBackend);
        // Place and file name must stand in the same text, or the learner would not know which
        // file is meant.
        if (expected is not null)
            _app.RunUntil(() => _app.World.Scenes.FindAll<Text>().Exists(one => one.Value.Contains(expected) && one.Value.Contains("speech.json")));
        else
            _app.RunUntil(static () => StepSequencer.Instance!.CurrentStep!.Name != "logo");
    }

    [Fact]
    public void WhereAScriptAnswersOnlyItsLanguagesCanBeChosenForATalk()
    {
        Assert.Equal(10, RoleplayLanguages.OfferedLanguageCodes.Count);
        StartWithBackend();
        Keys.RoleplayLanguage.Set("es-ES", Layer.Unit); // From a time with a language model.
        // The local backend narrows the ten languages to five. Spanish is not among them, so the
        // stored choice gives way to "en-US", while "fr-ca" below is found in spite of its small
        // letters.
        Assert.Equal(["en-US", "en-GB", "fr-FR", "fr-CA", "de-DE"], RoleplayLanguages.OfferedLanguageCodes);
        Assert.Equal("en-US", RoleplayLanguages.Current);
        Keys.RoleplayLanguage.Set("fr-ca", Layer.Unit);
        Assert.Equal("fr-CA", RoleplayLanguages.Current);
    }

    [Fact]
    public void ALearnerWhoseServicesCannotStartHearsWhyAndGoesOnOffline()
    {
        // A file takes the name of the folder that the services need, so the folder cannot be
        // made.
        File.WriteAllText(Path.Combine(_app.World.Services.Get<ApplicationFolders>().PersistentData, "services"), "in the way");
        // The failure is wanted here, so it must not stop the world before the popup is seen.
        _app.World.StopsOnErrors = false;
        _app.World.Services.Add(new LocalBackend(_app.World.Services.Get<ApplicationFolders>()));
        _app.Launch();

        _app.WaitFor("Mirevo cannot read its data");
        _app.Run(1);
        _app.Press("Go on offline");
        _app.RunUntil(static () => StepSequencer.Instance!.CurrentStep!.Name != "logo");
        Assert.False(AppSettings.Features.Internet);
        Assert.False(UserProfileManager.Instance!.IsUnitLocked("first-minute"));
    }

    /// <summary>
    /// Starts the app and returns once the step sequencer has a current step. Internet is switched
    /// off first, so a test that finds it on knows that the start did it. The backend must be among
    /// the services before Launch, and a restarted app needs it added again.
    /// </summary>
    private void StartWithBackend()
    {
        AppSettings.Features.Internet = false;
        _app.World.Services.Add(new LocalBackend(_app.World.Services.Get<ApplicationFolders>()));
        _app.Launch();
        _app.RunUntil(static () => StepSequencer.Instance?.CurrentStep is not null);
    }
}
