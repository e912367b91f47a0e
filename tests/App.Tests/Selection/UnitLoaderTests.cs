/*
 * Checks what happens when a learner chooses a unit: UnitLoader.HandleScenarioAssetsLoad has to
 * bring its assets here and report whether that worked. The tests take a component from the
 * running scenes for the loader, start the load, and let the backend's Finish carry the task to
 * its result. They then look at the unit's scenario or at the user's progression. To reach the
 * rarer paths, some first overwrite graph.json files in the data folder or slow the backend down,
 * which has to happen before the load starts.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.Backend.Client;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.Selection;
using Mirevo.Sessions.Units;

namespace Mirevo.App.Tests.Selection;

public sealed class UnitLoaderTests
{
    [Fact]
    public void AUnitIsFetchedAlsoBeforeTheMenuKnowsWhatThereIs()
    {
        using var app = new TestApp();
        app.Launch();
        using var backend = new TestBackend(app, ContentFolder.Root);
        AppSettings.Features.HasLocalBackend = true;
        var menu = app.World.Scenes.FindAll<Component>()[0];
        var unit = ScenarioManager.Instance!.GetUnitInfoByID("first-minute")!;
        // Nothing in this test asks for the catalogue beforehand, whereas the next one finishes
        // LoadCatalogAsync first.
        Assert.True(backend.Finish(new UnitLoader(menu).HandleScenarioAssetsLoad(unit)));
        Assert.NotNull(unit.Scenario);
    }

    /// <param name="damaged">What is on this computer, but cannot be read. Otherwise the introduction is missing.</param>
    [Theory]
    [InlineData(null)]
    [InlineData("onboarding")]
    [InlineData("talk")]
    public void AUnitComesWithTheIntroductionBeforeIt(string? damaged)
    {
        using var app = new UnitApp("talk", "onboarding");
        app.WriteUnit("onboarding", """, "isOnboardingUnit": true""");
        // The manifest is read again because onboarding has only just been written with its
        // isOnboardingUnit flag.
        UnitApp.Units.Manifest = ScenarioManifest.Load(app.Content);
        app.Backend.Finish(UnitApp.Packs.LoadCatalogAsync());
        var unit = app.Fetch("talk");
        bool isDamaged = damaged is not null;
        if (isDamaged)
        {
            app.Fetch("onboarding");
            // A lone brace is no complete JSON, so the file exists but cannot be parsed.
            foreach (string file in Directory.GetFiles(Path.Combine(app.App.Folder, "data", "packs"), "graph.json", SearchOption.AllDirectories).Where(file => file.Contains(damaged!)))
                File.WriteAllText(file, "{");
        }
        // While onboarding is not completed, talk depends on it. With null only talk was fetched,
        // so IsHere is false; with damaged files both units were fetched and IsHere is true, since
        // it does not notice the damage.
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = false;
        Assert.Equal(isDamaged, UnitLoader.IsHere(unit));

        var loader = new UnitLoader(app.App.World.Scenes.FindAll<Component>()[0]);
        bool isLoaded = app.Backend.Finish(loader.HandleScenarioAssetsLoad(unit));
        Assert.Equal(isDamaged, isLoaded);
        // A missing introduction makes the first call return false, and only a second call
        // succeeds. A damaged one is repaired within the first call.
        Assert.True(isLoaded || app.Backend.Finish(loader.HandleScenarioAssetsLoad(unit)));
        Assert.NotNull(UnitApp.Units.GetUnitInfoByID("onboarding")!.Scenario);
    }

    /// <param name="answers">Otherwise they go on with what is here.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverChoosesAUnitThatTheyHaveFinishedElsewhereHasFinishedIt(bool answers)
    {
        using var app = new UnitApp("talk");
        var unit = app.Fetch("talk");
        app.Backend.Finish(UserProfileManager.Instance!.LoadEnrolledUserProfile("sam", "Sam"));
        // This session is finished in memory only. Its snapshot reaches sam's progression by way
        // of the backend, so the profile here learns of it only if the loader gets an answer.
        var elsewhere = Session.ForLearner("talk", null, null);
        elsewhere.PassCheckpoint("end", 100, completeLastCheckpoint: true, PercentageType.Absolute);
        elsewhere.Complete();
        var started = app.Backend.Finish(APIHelper.Post<Dictionary<string, string>>(
            "sessions", new { module = "talk", deviceType = "WINDOWS", skipped = false, user = "sam" }, default))!;
        app.Backend.Finish(APIHelper.Post<object>(
            $"sessions/{started["sessionID"]}/state", new { snapshot = Session.ToJson(elsewhere), skipped = false }, default));
        // The delay of ten minutes is added after the sign-in and the posts, so that those still
        // get through.
        if (!answers)
            app.Backend.Faults.Add(new Fault { Path = "/users", DelayMilliseconds = 600_000 });

        Assert.True(app.Backend.Finish(new UnitLoader(app.App.World.Scenes.FindAll<Component>()[0]).HandleScenarioAssetsLoad(unit)));
        Assert.Equal(answers, UserProfileManager.Instance.UserProfile.ModuleProgression.HasCompleted("talk", null, null));
    }

    [Fact]
    public void NothingElseCanBeChosenWhileADamagedUnitIsFetchedAnew()
    {
        using var app = new UnitApp("talk", "other");
        var (unit, other) = (app.Fetch("talk"), app.Fetch("other"));
        foreach (string file in Directory.GetFiles(Path.Combine(app.App.Folder, "data", "packs"), "graph.json", SearchOption.AllDirectories).Where(static file => file.Contains("talk")))
            File.WriteAllText(file, "{");
        var loader = new UnitLoader(app.App.World.Scenes.FindAll<Component>()[0]);
        var loading = loader.HandleScenarioAssetsLoad(unit);
        app.App.RunUntil(() =>
        {
            // Checked on each pass: while the first load is pending, choosing the other unit must
            // hand back a task that is already completed. Once the load is over, the left side is
            // true and the other unit is not chosen any more.
            Assert.True(loading.IsCompleted || loader.HandleScenarioAssetsLoad(other).IsCompleted);
            return loading.IsCompleted;
        });
        Assert.True(app.Backend.Finish(loading));
        Assert.NotNull(unit.Scenario);
    }
}
