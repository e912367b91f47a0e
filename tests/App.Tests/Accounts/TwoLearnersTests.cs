/*
 * Checks that nothing of one learner reaches the next on the same computer, be it profile,
 * session, settings, voice token or customisations, also while requests fail or replies come late.
 * Redeem signs somebody in by a code and runs that to its end, and Play starts a session and
 * stores it. A learner goes either by LeaveAccount, followed by a frame and a new connection, or
 * by ForgetLearner, after which the test goes on directly. Faults are added before the request
 * that they should meet.
 */
using Mirevo.Accounts;
using Mirevo.Backend.Client;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.Menus.Hub;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Reporting;
using Mirevo.Voice.Access;
using Mirevo.Voice.Sounds;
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
        // Both values carry Robin's name, so the search for "robin" below finds them if they stay
        // behind.
        Profile.UserSubmitResponseToAgreement("robins-agreement", true);
        Profile.CurrentOutfit = "robins-outfit";
        UserProfileManager.Instance!.Save(syncToServer: false);
        // Shows that Everything does find the session now. Without this, its absence later would
        // prove nothing.
        Assert.Contains(session, Everything());
        if (signsOut)
        {
            LicenseManager.LeaveAccount();
            _app.RunFrame();
            _backend.Connect();
        }

        // One fault for each path, so that the first attempt of a request fails and the next gets
        // through.
        foreach (string path in new[] { "/auth", "/users", "/devices", "/sessions", "/events", "/courses", "/classes" })
            _backend.Faults.Add(new Fault { Path = path, Status = 500 });
        // The failed attempt must not leave Sam with half an account: the same code works in the
        // next line without any clearing up.
        Assert.NotEqual(ErrorCodes.OK, Redeem(DemoData.Codes[2]));
        Assert.Equal(ErrorCodes.OK, Redeem(DemoData.Codes[2]));

        Assert.Equal("sam", Profile.ID);
        Assert.DoesNotContain(session, Everything());
        Assert.DoesNotContain("robin", Everything(), StringComparison.OrdinalIgnoreCase);
        // Part of the name of Robin's class, "Job interviews", which must be gone as well.
        Assert.DoesNotContain("interviews", Everything(), StringComparison.OrdinalIgnoreCase);
        Assert.NotEqual(session, Play());
    }

    /// <param name="fails">The backend refuses what Robin asked for, after a while.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AReplyThatComesLateReachesNobodyElse(bool fails)
    {
        Redeem(DemoData.Codes[0]);
        // Two calls, one for the skipped unit and one for the start of the session, so that both
        // replies are late.
        _backend.Faults.Add(new Fault { Path = "/sessions", DelayMilliseconds = 300, Status = fails ? 500 : 0, Calls = 2 });
        Profile.ModuleProgression.SetSkipped("active-listening", "entry", "course", isSkipped: true);
        // Not finished here: the reply has to be under way still when Robin is forgotten.
        var start = ReportingTasks.StartSession("first-minute", null, null);

        LicenseManager.ForgetLearner();
        Redeem(DemoData.Codes[4]);
        // Kim is signed in by now, so Robin's reply arrives in Kim's time. The run after it leaves
        // room for what it may set off.
        _backend.Finish(start);
        _app.Run(1);

        Assert.Equal("kim", Profile.ID);
        Assert.Equal("", ReportingManager.Handler.GetCurrentSession());
        Assert.Empty(ScenarioManager.LoadSessionsFromLocalStorage());
    }

    [Fact]
    public void WhoLeavesAUnitOutGoesOnWithTheirSession()
    {
        Redeem(DemoData.Codes[0]);
        string session = Play();
        Profile.ModuleProgression.SetSkipped("active-listening", "entry", "course", isSkipped: true);
        // The skipped unit is uploaded as a session of its own. Its log line is the sign that the
        // reply is in and could have replaced the current session.
        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.StartsWith("Uploaded skipped session")));
        Assert.Equal(session, ReportingManager.Handler.GetCurrentSession());
    }

    /// <param name="status">0 for no answer; else it has no time now.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(429)]
    public void TheBackendHearsThatSomebodyHasGoneAlthoughItWasAway(int status)
    {
        Redeem(DemoData.Codes[0]);
        // 0 becomes a cut connection and 429 is HTTP's "Too Many Requests". Both last for two
        // calls, so the message needs a third.
        _backend.Faults.Add(new Fault { Path = "/users/robin/app-logout", Cut = status == 0, Status = status, Calls = 2 });
        LicenseManager.LeaveAccount();
        _app.RunFrame();
        _backend.Connect();
        _app.RunUntil(() => _backend.Log.Contains("A learner signed out"));
        // Leaves time for a repeat that should not come, since the message must arrive exactly
        // once.
        _app.Run(5);
        Assert.Single(_backend.Log, "A learner signed out");
    }

    [Fact]
    public void EventsThatWaitForAConnectionOutliveTheAccount()
    {
        Redeem(DemoData.Codes[0]);
        _app.Run(3); // What the sign-in left has gone.
        // Offline before the event is posted, so it has to wait, and it is still waiting when the
        // account is left.
        AppSettings.Features.Internet = false;
        ReportingManager.Handler.PostEvent(Verbs.Passed, "greeting", "{}", null, null);
        _app.Run(4);
        LicenseManager.LeaveAccount();
        _app.RunFrame();
        _backend.Connect();
        AppSettings.Features.Internet = true;
        _app.RunUntil(() => _backend.Log.Exists(static line => line.EndsWith(": passed", StringComparison.Ordinal)));
    }

    /// <param name="usage">On a computer of their own, people find it again.</param>
    [Theory]
    [InlineData("shared1", false)]
    [InlineData("personal", true)]
    public void WhatLearnersChooseForThemselvesEndsWithThemAndWhatWasThereBeforeIsBack(string usage, bool isKept)
    {
        Keys.UsageMode.Set(usage, Layer.Persistent);
        Keys.CaptionsFontSizeMultiplier.Set(125, Layer.Own); // Before anybody signs in.
        Redeem(DemoData.Codes[0]);
        // Robin has chosen nothing yet, so the 125 set before the sign-in still counts, and the
        // rest is as it was.
        Assert.Equal((false, 125, 100, "en", ""), Choices());

        var choosing = new AccessibilityChoices { [Keys.VoiceAlternativeInput] = true }.Apply();
        _app.RunUntil(() => choosing.IsCompleted);
        // Captions, volume and language are each set in another way than the voice input above, so
        // that every way is checked for whose choice it stores.
        Keys.CaptionsFontSizeMultiplier.Set(200, Layer.Own);
        Mixer.SetConfigVolumeForGroup(Mixer.Group.Voices, 10);
        new SettingsChoices { LanguageCode = "fr" }.Apply();
        Keys.RoleplayLanguage.Set("de-DE", Layer.Own);
        var chosen = Choices();
        Assert.Equal((true, 200, 10, "fr", "de-DE"), chosen);

        LicenseManager.ForgetLearner();
        // With "personal" the learner's choices stay. With "shared1" the caption size returns to
        // 125 and not to the 100 that an untouched computer has.
        Assert.Equal(isKept ? chosen : (false, 125, 100, "en", ""), Choices());

        static (bool Types, float Size, float Voices, string Language, string OfTalks) Choices() => (
            Keys.VoiceAlternativeInput.Value, Keys.CaptionsFontSizeMultiplier.Value, Keys.VoicesVolume.Value,
            AppSettings.CurrentLanguageCode, Keys.RoleplayLanguage.Value);
    }

    /// <summary>They may have opened the settings for something else, or to make the computer their own.</summary>
    [Theory]
    [InlineData("personal", "personal")]
    [InlineData("shared1", "shared1")]
    [InlineData("shared1", "personal")]
    public void WhatAnAccountHasSetIsNotEverybodysBecauseItsLearnerAppliedTheirSettings(string usage, string applied)
    {
        // The reply stands in for that of the backend at the sign-in. Its config is JSON inside a
        // JSON string, hence the escaped quotes, and the doubled braces put the usage mode in.
        _backend.Faults.Add(new Fault
        {
            Path = "/auth",
            Reply = $$"""{"type":"userLogin","user":"sam","userName":"Sam","locale":"de","config":"{\"privacy/usageMode\":\"{{usage}}\",\"captionsEnabled\":false,\"captionsFontSizeMultiplier\":150}"}""",
        });
        Redeem(DemoData.Codes[2]);
        Assert.Equal(("de", usage, false), (AppSettings.CurrentLanguageCode, Keys.UsageMode.Value, Keys.CaptionsEnabled.Value));
        // Made before the size changes, because TakeBack returns to what counted when the page was
        // opened.
        var cancelled = new AccessibilityChoices();
        Keys.CaptionsFontSizeMultiplier.Set(200, Layer.Own);
        cancelled.TakeBack();
        // Opened with the account's values in force. Apart from the usage mode nothing is changed,
        // so applying them must not turn the account's values into the computer's.
        var (settings, access) = (new SettingsChoices { UsageMode = applied }, new AccessibilityChoices());
        Assert.False(access[Keys.CaptionsEnabled]);
        settings.Apply();
        var choosing = access.Apply();
        _app.RunUntil(() => choosing.IsCompleted);

        LicenseManager.ForgetLearner();
        // The language, captions and size of the account are gone, and the usage mode is
        // "personal" again even where "shared1" was applied.
        Assert.Equal(("en", "personal", true, 100), (
            AppSettings.CurrentLanguageCode, Keys.UsageMode.Value, Keys.CaptionsEnabled.Value, Keys.CaptionsFontSizeMultiplier.Value));
    }

    /// <param name="applies">With the setting that others use this computer, too.</param>
    [Theory]
    [InlineData(true, 200, 100)]
    [InlineData(false, 150, 10)]
    public void WhatCountsAtOnceIsNoOtherPersonsThanTheRestOfThePage(bool applies, float size, float volumeAfterwards)
    {
        Keys.CaptionsFontSizeMultiplier.Set(125, Layer.Own);
        _backend.Faults.Add(new Fault
        {
            Path = "/auth",
            Reply = """{"type":"userLogin","user":"sam","userName":"Sam","config":"{\"captionsFontSizeMultiplier\":150}"}""",
        });
        Redeem(DemoData.Codes[2]);
        // Both pages are opened before the changes, so taking back leads to the account's 150 and
        // not to the 125 of the computer.
        var (settings, access) = (new SettingsChoices { UsageMode = "shared1" }, new AccessibilityChoices());
        Keys.CaptionsFontSizeMultiplier.Set(200, Layer.Own);
        Mixer.SetConfigVolumeForGroup(Mixer.Group.Voices, 10);
        if (applies)
        {
            settings.Apply();
            var choosing = access.Apply();
            _app.RunUntil(() => choosing.IsCompleted);
        }
        else
            access.TakeBack();
        // Applying keeps 200, while taking back gives 150. The volume stays at 10 either way,
        // since TakeBack does not cover it.
        Assert.Equal((size, 10), (Keys.CaptionsFontSizeMultiplier.Value, Keys.VoicesVolume.Value));

        LicenseManager.ForgetLearner();
        // The 125 from before the sign-in returns in both cases. The volume returns to 100 where
        // "shared1" was applied, and stays at 10 where the computer is still personal.
        Assert.Equal((125, volumeAfterwards), (Keys.CaptionsFontSizeMultiplier.Value, Keys.VoicesVolume.Value));
    }

    [Fact]
    public void WhoeverMakesASharedComputerTheirOwnKeepsWhatTheyHadChosen()
    {
        Keys.UsageMode.Set("shared1", Layer.Persistent);
        Redeem(DemoData.Codes[2]);
        new SettingsChoices { LanguageCode = "fr" }.Apply();
        Apply(new AccessibilityChoices { [Keys.Magnifier] = true });
        Keys.CaptionsFontSizeMultiplier.Set(200, Layer.Own);
        Keys.RoleplayLanguage.Set("fr-FR", Layer.Own);
        // Stands in a layer of its own over the learner's "fr-FR", so it can be checked whether
        // the change of usage mode touches it.
        Keys.RoleplayLanguage.Set("de-DE", Layer.Unit);

        var (settings, access) = (new SettingsChoices { UsageMode = "personal" }, new AccessibilityChoices());
        Assert.True(access[Keys.Magnifier]);
        settings.Apply();
        Apply(access);
        Assert.Equal("de-DE", ConfigManager.FindIn(Layer.Unit, Keys.RoleplayLanguage)); // The talk that they are in goes on.

        _app.Restart("deploymentOption=localhost-class");
        _app.Launch();
        // The restart shows that the choices made while the computer was shared are now stored for
        // good, together with the sign-in.
        Assert.Equal(("sam", "fr", true, 200), (Profile.ID, AppSettings.CurrentLanguageCode, Keys.Magnifier.Value, Keys.CaptionsFontSizeMultiplier.Value));

        void Apply(AccessibilityChoices choices)
        {
            var choosing = choices.Apply();
            _app.RunUntil(() => choosing.IsCompleted);
        }
    }

    [Fact]
    public void WhatTheBackendGaveTheFirstGoesWithThem()
    {
        Redeem(DemoData.Codes[4]);
        _backend.Finish(LicenseManager.Instance!.GetDeviceSettings());
        Assert.True(Preferences.HasKey("logo"));
        string? access = GetAccess();
        Assert.True(_backend.Finish(CustomisationsStorage.Current.FetchCustomisationsForContent("difficult-talk")));
        // The list must hold something first, or finding it empty after the learner has gone would
        // show nothing.
        Assert.NotEmpty(CustomisationsStorage.Current.CustomisationsDigestList);

        LicenseManager.ForgetLearner();
        Assert.False(Preferences.HasKey("logo"));
        Assert.Empty(CustomisationsStorage.Current.CustomisationsDigestList);
        // Another token than before, so the first learner's was not kept for the next request.
        Assert.NotEqual(access, GetAccess());

        string? GetAccess() => _backend.Finish(VoiceTokenManager.Instance.GetTokenAsync(VoiceTokenProvider.Azure)).AccessToken;
    }

    /// <summary>
    /// Comes back when the sign-in is through, so a fault or setting that should affect it has to
    /// be in place before the call.
    /// </summary>
    private ErrorCodes Redeem(string code) => _backend.Finish(LicenseManager.Instance!.RedeemCode(code));

    /// <returns>The id that the backend gave, if it gave one.</returns>
    private string Play()
    {
        var session = ScenarioManager.CreateBaseSession("first-minute", null, null, skipped: false);
        // The id is null if the backend gave none. The session is stored all the same, and the
        // caller then gets an empty text.
        session.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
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
