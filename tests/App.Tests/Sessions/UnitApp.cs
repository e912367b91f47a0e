/*
 * Sets up a running application with small units on disk for tests to play. The units are written
 * before Launch, because the manifest is read from Content there, and the catalog is loaded once
 * the backend exists. Play then goes through download, load, launch settings, session and launch
 * in this order, running frames until the tasks are done. Units, Packs and CurrentStep read static
 * instances, so they need a launched application.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Sessions;

/// <summary>The application with units of its own, which the local services offer.</summary>
public sealed class UnitApp : IDisposable
{
    /// <param name="units">Each with two checkpoints, "intro" at 30 and "end" at 100 percent, and a wait behind either.</param>
    public UnitApp(params string[] units)
    {
        foreach (string unit in units)
            WriteUnit(unit);
        Launch();
        Backend = new TestBackend(App, Content);
        Backend.Finish(Packs.LoadCatalogAsync());
    }

    public TestApp App { get; } = new();

    public TestBackend Backend { get; }

    public TestReporter Reporter { get; } = new();

    public string Content => Path.Combine(App.Folder, "content");

    public static ScenarioManager Units => ScenarioManager.Instance!;

    public static AddressablesManager Packs => AddressablesManager.Current;

    public static string? CurrentStep => StepSequencer.Instance!.CurrentStep?.Name;

    /// <summary>Ends the application and starts it again, as a new process would.</summary>
    public void Restart()
    {
        // The manifest is read again, so units written since the last launch appear now. Backend
        // and Reporter stay the same objects: Told and the session counter go on across the
        // restart.
        App.Restart();
        Launch();
        Backend.Connect();
        Backend.Finish(Packs.LoadCatalogAsync());
    }

    /// <summary>Downloads, loads and plays a unit up to its first wait.</summary>
    public Session Play(string id, string? checkpoint = null, Session? session = null, bool restart = false)
    {
        var unit = Fetch(id);
        Assert.True(Backend.Finish(Packs.LoadForPlayAsync(unit)).Passed);
        // The checkpoint is looked up only after loading, because loading a unit again gives it a
        // scenario with new checkpoint objects. A null checkpoint or session is passed on as it
        // is.
        Units.SetLaunchSettings(unit, unit.Scenario!.FindCheckpoint(checkpoint), session, restartUnit: restart);
        return Start();
    }

    /// <summary>Plays what the launch settings say.</summary>
    public Session Start()
    {
        var start = Units.CreateOrResumeSession();
        App.RunUntil(() => start.IsCompleted);
        // Throws what went wrong while the session was made, so that the test stops here and not
        // at a later symptom.
        start.GetAwaiter().GetResult();
        var launch = Units.LaunchModuleAsync();
        App.RunUntil(() => launch.IsCompleted);
        return Units.CurrentSession!;
    }

    public UnitInfo Fetch(string id)
    {
        var unit = Units.GetUnitInfoByID(id)!;
        Assert.True(Backend.Finish(Packs.DownloadForPlayAsync(unit)).Passed);
        return unit;
    }

    public Session? Saved(string id) => Units.GetSession(new(id, null, null));

    /// <summary>
    /// The card is raw JSON put behind the last property, so it has to begin with a comma, as in ",
    /// "isOnboardingUnit": true". Existing files are overwritten, but a running application has
    /// read its manifest already: call Restart afterwards.
    /// </summary>
    public void WriteUnit(string id, string card = "")
    {
        Write($"{id}/unit.json", $$"""{ "supportedLocales": ["en"], "canRestartUnit": true{{card}} }""");
        Write($"{id}/scenario.json", """
            { "graph": "graph", "localisation": "terms", "initSessionState": [{ "key": "mood", "value": "calm" }] }
            """);
        Write($"{id}/terms/en.json", """{ "hello": "Hello", "courseMenu": { "intro": "Beginning", "end": "The end" } }""");
        // The path is intro, first wait, end, second wait, over. The waits are long, so tests move
        // on by calling OnExit("exit") on the current step. Sorted as text, the order ID "10"
        // would come before "2"; as numbers, intro comes first.
        Write($"{id}/graph.json", """
            {
                "name": "Unit",
                "nodes": [
                    { "id": "start", "kind": "StartNode" },
                    { "id": "intro", "kind": "CheckpointNode", "fields": { "id": "intro", "modulePercentage": 30, "orderID": "2" } },
                    { "id": "first wait", "kind": "PauseNode", "fields": { "duration": 1000 } },
                    { "id": "end", "kind": "CheckpointNode", "fields": { "id": "end", "modulePercentage": 100, "orderID": "10" } },
                    { "id": "second wait", "kind": "PauseNode", "fields": { "duration": 1000 } },
                    { "id": "over", "kind": "EndNode", "fields": { "lastNodeInModule": true } }
                ],
                "links": [
                    ["start", "exit", "intro", "enter"],
                    ["intro", "exit", "first wait", "enter"],
                    ["first wait", "exit", "end", "enter"],
                    ["end", "exit", "second wait", "enter"],
                    ["second wait", "exit", "over", "enter"]
                ]
            }
            """);
    }

    public void Write(string file, string text)
    {
        string path = Path.Combine(Content, "units", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    public void Dispose()
    {
        // The backend was built on the application, so it goes first.
        Backend.Dispose();
        App.Dispose();
    }

    private void Launch()
    {
        App.Launch();
        Units.Manifest = ScenarioManifest.Load(Content);
        // Without this, Play would begin the onboarding unit, if there is one, in place of the
        // unit asked for. Tests of the onboarding set it back to false after the launch.
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = true;
        ReportingManager.RegisterHandler(Reporter);
        UserProfileManager.Instance.UserProfile.ModuleProgression.BuildFromSavedSessions();
        App.RunFrame();
        // Something to come back to: after a unit has been left, the current step is "launch 2",
        // the second of these waits.
        StepSequencer.Instance!.ClearStackAndPlay(Sample.Graph("launch", new WaitingStep(), new WaitingStep()), "");
    }
}
