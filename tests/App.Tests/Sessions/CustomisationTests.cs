/*
 * Fetches customisations through a test backend and checks what the storage keeps, which errors
 * are shown and what reaches the session. The storage's fetches are handed to the backend's
 * Finish, which tells whether they succeeded. Loaded values can then be read as parameters under
 * the "customisation." prefix, until the session is left or another download fails.
 */
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.Sessions.Customisations;

namespace Mirevo.App.Tests.Sessions;

/// <summary>The customisations that come with the application, as the local services send them.</summary>
public sealed class CustomisationTests : IDisposable
{
    private const string Known = "late-delivery";

    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    public CustomisationTests()
    {
        _app.Launch();
        // The backend is built on the launched application, so it is created after the launch and
        // disposed of before it.
        _backend = new TestBackend(_app, ContentFolder.Root);
    }

    private static CustomisationsStorage Storage => CustomisationsStorage.Current;

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void MenusKnowTheCustomisationsOfAUnit()
    {
        Assert.True(_backend.Finish(Storage.FetchCustomisationsForContent("difficult-talk")));
        // The language changes after the fetch, so the titles must be looked up when they are
        // asked for and not fixed on arrival.
        Localisation.SetLanguage("de");
        Assert.Equal(
            ["Der vergessene Kollege", "Die verspätete Lieferung"],
            Storage.CustomisationsDigestList.Take(2).Select(digest => digest.Title()));
        Assert.StartsWith("Du hast zur Besprechung", Storage.CustomisationsDigestList[0].Description());
    }

    [Fact]
    public void OnlyUnknownCustomisationsAreAskedFor()
    {
        Assert.True(_backend.Finish(Storage.FetchCustomisationsByIds([Known])));
        Assert.False(_backend.Finish(Storage.FetchCustomisationsByIds(["unknown"])));
        Assert.False(_backend.Finish(Storage.FetchCustomisationsByIds([])));
        _backend.Faults.Add(new Fault { Path = "/customisations", Status = 500 });
        // With the backend now failing, success shows that a known customisation is answered from
        // what the storage already holds.
        Assert.True(_backend.Finish(Storage.FetchCustomisationsByIds([Known])));
    }

    [Fact]
    public void ValuesAreReadByTheirTypesAndWrittenIntoTheSession()
    {
        Assert.True(Fetch(Known));
        Assert.Equal("hard", Parameters.Get("customisation.difficulty"));
        // The fallback is true, so false can only come from the customisation itself; the missing
        // key on the next line does return its fallback.
        Assert.False(Storage.GetCurrentCustomisationValue(CustomisationsStorage.SUBMISSION_MANDATORY_KEY, true));
        Assert.True(Storage.GetCurrentCustomisationValue("missing", true));
        Assert.True(Storage.DoesCurrentCustomisationPassMinimumVersionCheck());

        // The session must be in place before the values are deserialised, because that step
        // writes the customisation's ID, title and settings into it.
        var session = ScenarioManager.Instance!.CurrentSession = new Session();
        Storage.DeserializeCustomisationData<RoleplayCustomisationFlat>();
        Assert.Equal(Known, session.GetState(StateVars.SELECTED_CUSTOMISATION_ID));
        Assert.Equal("La livraison en retard", session.GetState(StateVars.SELECTED_CUSTOMISATION_TITLE));
        Assert.Equal("false", session.GetState(StateVars.SELECTED_CUSTOMISATION_SUBMISSION_MANDATORY));

        ScenarioManager.Instance.LeaveCurrentSession(sessionCompleted: false);
        Assert.Null(Parameters.Get("customisation.difficulty"));
    }

    [Theory]
    [InlineData(426, "E014")]
    [InlineData(500, "E005")]
    public void ADownloadThatFailsIsShownAndLeavesNoValues(int status, string code)
    {
        // This first fetch succeeds, so there are old values that the failed one must clear away.
        Fetch(Known);
        _backend.Faults.Add(new Fault { Path = "/customisations", Status = status });
        Assert.False(Fetch(Known));
        Assert.Contains(code, Assert.Single(_app.Errors).Message);
        Assert.Null(Parameters.Get("customisation.difficulty"));
    }

    /// <summary>
    /// The avatars may be one object or a list. An unknown person and an unknown outfit have
    /// separate codes, while null entries, an empty outfit and a different case are accepted.
    /// </summary>
    [Theory]
    [InlineData("""{ "avatarID": "nobody" }""", "E028")]
    [InlineData("""[{ "avatarID": "mei" }, { "avatarID": "mei", "outfitID": "armour" }]""", "E029")]
    [InlineData("""[null, { "avatarID": "MEI", "outfitID": "" }]""", null)]
    public void PeopleWhomThisApplicationLacksAreFoundOutInTime(string avatars, string? code)
    {
        _backend.Faults.Add(new Fault { Path = "/customisations", Reply = $$"""{ "msg": { "avatars": {{avatars}} } }""" });
        Assert.Equal(code is null, Fetch(Known));
        Assert.Equal(code is null, _app.Errors.Count == 0);
        // Without an expected code the list is empty, so the check never runs with a null code.
        Assert.All(_app.Errors, error => Assert.Contains(code!, error.Message));
    }

    private bool Fetch(string id) => _backend.Finish(Storage.FetchCustomisationData(id, "fr"));
}
