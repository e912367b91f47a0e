/*
 * Checks what ends up in the report files that are written when something goes wrong. A report
 * comes about either directly through DashboardReporter.Send or from an error in the log, which
 * reaches CrashReports through Log.Sink. The tests then read the files in the reports folder of
 * the TestApp. They cover the contents, the removal of learners' names, the limit on repeated
 * reports and a folder that cannot be created.
 */
using Mirevo.Engine;

namespace Mirevo.App.Tests.Core;

public sealed class CrashReportTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly string _folder;

    public CrashReportTests()
    {
        _folder = Path.Combine(_app.World.Services.Get<ApplicationFolders>().PersistentData, "reports");
        // Connects the log to the reports, so that entries logged by a test can show up in a
        // report or cause one.
        Log.Sink += _app.World.Services.Get<CrashReports>().Add;
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AReportTellsWhatWasGoingOnAndEndsWithTheLastFiftyLinesOfTheLog()
    {
        // The key appears in the report as NODE_ID: capitals, with the two spaces turned into a
        // single underscore.
        DashboardReporter.SetUserMetadata("node  id", "greeting");
        for (int i = 1; i <= 51; i++)
            MVLogger.Log($"line {i}.");
        MVLogger.Log("I was fired once", LogClassification.Transcript);

        DashboardReporter.Send("Custom error: E005", "at the greeting");

        string report = File.ReadAllText(Assert.Single(Directory.GetFiles(_folder)));
        Assert.StartsWith("Custom error: E005", report, StringComparison.Ordinal);
        Assert.Contains("NODE_ID = greeting", report);
        Assert.Contains("at the greeting", report);
        Assert.Contains("line 2.", report);
        Assert.DoesNotContain("line 1.", report);
        Assert.DoesNotContain("fired", report);
    }

    [Fact]
    public void AReportFromTheMenuNamesNoUnit()
    {
        _app.Launch();
        DashboardReporter.SetUnitMetadata("SCENARIO_ID", "talk");
        DashboardReporter.Send("within", "");
        // Ending the session must also clear the unit's metadata, so that the second report does
        // not blame a unit that is no longer running.
        ScenarioManager.Instance!.UnloadCurrentSession();
        _app.Time.Advance(1);
        _app.RunFrame();
        DashboardReporter.Send("in the menu", "");
        // Relies on file names that sort in the order of sending: the report from within the unit
        // comes first.
        Assert.Equal([true, false], Directory.GetFiles(_folder).Order().Select(static file => File.ReadAllText(file).Contains("SCENARIO_ID = talk")));
    }

    [Fact]
    public void NamesOfLearnersStayOut()
    {
        _app.Launch();
        UserProfileManager.Instance!.LoadFromDevice();
        UserProfileManager.Instance.UserProfile.DisplayName = "Robin Ng";
        UserProfileManager.Instance.Save(syncToServer: false);
        MVLogger.Log("User selected option Robin Ng in popup Class");
        MVLogger.Log("Robin Nguyen is a person in the room");
        DashboardReporter.Send("No seat for Robin Ng", "at the table");

        string report = File.ReadAllText(Assert.Single(Directory.GetFiles(_folder)));
        // The learner's name is also the beginning of another name that has to stay, so the
        // trailing space is needed here. Names are replaced as whole words in log lines and in the
        // title alike.
        Assert.DoesNotContain("Robin Ng ", report);
        Assert.Contains("User selected option (a learner) in popup", report);
        Assert.Contains("No seat for (a learner)", report);
        Assert.Contains("Robin Nguyen", report);
    }

    [Fact]
    public void AnExceptionThatComesBackInEveryFrameIsReportedOnce()
    {
        // The test logs errors on purpose and has to go on running frames after them.
        _app.World.StopsOnErrors = false;
        for (int i = 0; i < 5; i++)
        {
            try
            {
                // The message differs each time while the place of the throw is the same, so
                // repeats cannot be recognised by their text alone. Throwing, rather than just
                // creating the exception, gives it a stack trace.
                throw new InvalidOperationException($"failure {i}");
            }
            catch (InvalidOperationException error)
            {
                Log.Error("Scene", "A component failed", error);
            }
            _app.RunFrame();
        }

        // Of five errors the first is kept, so the cause that came before the repeats is not lost.
        Assert.Contains("failure 0", File.ReadAllText(Assert.Single(Directory.GetFiles(_folder))));
    }

    [Fact]
    public void AnEntryWithAnExceptionIsReported()
    {
        _app.World.StopsOnErrors = false;
        MVLogger.Log("The microphone is gone", LogClassification.Error, new IOException("unplugged"));
        // The report is looked for after a frame has run, whereas tests that call Send read it at
        // once.
        _app.RunFrame();

        string report = File.ReadAllText(Assert.Single(Directory.GetFiles(_folder)));
        Assert.Contains("The microphone is gone", report);
        Assert.Contains("unplugged", report);
    }

    [Fact]
    public void WithoutRoomForReportsTheApplicationRunsOn()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_folder)!);
        // A file now has the name that the folder needs, so the folder cannot be created.
        File.WriteAllText(_folder, "in the way");

        DashboardReporter.Send("Custom error: E005", "at the greeting");
        _app.Run(1);

        // Single matters: the failure is logged once, and running on must not repeat it.
        Assert.Single(_app.Lines, static line => line.Text.Contains("could not be kept"));
    }
}
