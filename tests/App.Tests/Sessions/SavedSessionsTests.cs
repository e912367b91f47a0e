/*
 * Checks how sessions are written to the data folder, read back, kept apart and deleted, also when
 * the disk refuses them or files are damaged. To simulate a full disk, a directory is put where
 * the temporary ".new" file should go, and deleting it lets saving work again. Most tests go
 * through ScenarioManager, those about a refusing disk also through SessionFiles, and both use the
 * same paths. MakeSession takes start times from the application's clock, which lets tests decide
 * which session is the later one.
 */
using Mirevo.Engine;
using Mirevo.Sessions.Saving;
using Mirevo.UI;

namespace Mirevo.App.Tests.Sessions;

public sealed class SavedSessionsTests : IDisposable
{
    private readonly TestApp _app = new();

    private string Data => Path.Combine(_app.Folder, "data");

    public void Dispose() => _app.Dispose();

    [Fact]
    public void WhatTheDiskDoesNotTakeIsSavedOnceItDoesAndTheLearnerHearsOfItOnce()
    {
        _app.World.StopsOnErrors = false;
        _app.Launch();
        var session = new Session { ScenarioID = "talk" };
        // Saving writes to this name first. With a directory there it fails, while the rest of the
        // folder can still be written to.
        string blocked = SessionFiles.Current.PathOf(LocalSessionID.Of(session)) + ".new";
        Directory.CreateDirectory(blocked);
        SessionFiles.Current.Save(session);
        // An incoming pack that was never finished is given up when a session does not fit.
        string unfinished = Directory.CreateDirectory(Path.Combine(Data, "packs", "incoming", "people", "1")).FullName;
        _app.Run(45);
        _app.RunUntil(() => !Directory.Exists(unfinished)); // They may need its room.
        Assert.NotNull(_app.Find("Your progress cannot be saved"));
        _app.Press("OK");
        // Saving is tried again in these 25 seconds and fails again, but the learner has already
        // been told and must not be interrupted a second time.
        _app.Run(25);
        Assert.Null(_app.Find("Your progress cannot be saved"));
        string file = SessionFiles.Current.PathOf(LocalSessionID.Of(session));
        Assert.False(File.Exists(file));

        Directory.Delete(blocked);
        // Nobody calls Save again: the session was kept in memory, and the next attempt writes it.
        _app.Run(25);
        Assert.True(File.Exists(file));
    }

    [Fact]
    public void WhoGoesOnWhileTheDiskIsFullGoesOnFromWhereTheyWere()
    {
        _app.World.StopsOnErrors = false;
        _app.Launch();
        string path = Save("talk", null, null, "Ann");
        // "Ann" is already on the disk when the way is blocked, so "Ben" exists only in memory
        // from here on.
        Directory.CreateDirectory(path + ".new");
        Save("talk", null, null, "Ben");
        Save("listen", null, null, "Cleo");
        Directory.CreateDirectory(SessionFiles.Current.PathOf(new("debate", null, null)) + ".new");
        Save("debate", null, null, "Dora");

        // What waits in memory goes before the older file, or the learner would fall back to
        // "Ann". The list joins both kinds: "Cleo" comes from the disk, while "Dora" has no file
        // at all.
        Assert.Equal("Ben", SessionFiles.Current.Read(path)!.GetState("name"));
        Assert.Equal(["Ben", "Cleo", "Dora"], SessionFiles.Current.ReadAll().Select(static one => one.GetState("name")).Order());
    }

    [Fact]
    public void WhoeverIsAskedSomethingAnswersBeforeTheyHearOfAFullDisk()
    {
        _app.World.StopsOnErrors = false;
        _app.Launch();
        var session = new Session { ScenarioID = "talk" };
        Directory.CreateDirectory(SessionFiles.Current.PathOf(LocalSessionID.Of(session)) + ".new");
        int? answer = null;
        // The callback gets the position of the button, counted from 0: "No" is 0 and "Yes" is 1.
        SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions("Is this yours?", "", "No", "Yes"), callback: pressed => answer = pressed);
        SessionFiles.Current.Save(session);
        _app.Run(45);
        // The message about the disk must not have taken the place of the question, although 45
        // seconds have passed. It appears only after the answer.
        _app.Press("Yes");
        _app.RunUntil(() => answer == 1);
        _app.Run(25);
        Assert.NotNull(_app.Find("Your progress cannot be saved"));
    }

    [Fact]
    public void ASavedSessionIsBackAfterARestartAndNobodyCanReadItsFile()
    {
        string path = Save("talk", "A", "U", "Ann");
        // The name joins scenario, assignment and unit with dashes, so the same scenario in
        // another assignment has its own file.
        Assert.Equal("session_talk-A-U.json", Path.GetFileName(path));
        Assert.DoesNotContain("scenarioID", File.ReadAllText(path));

        _app.Restart();
        Assert.Equal("Ann", ScenarioManager.LoadSessionFromLocalStorage(path)!.GetState("name"));
    }

    /// <summary>
    /// Characters that mean something in a path are percent-encoded: "/" becomes %2F, and "Ü"
    /// becomes the two UTF-8 bytes %C3%9C. Dots may stay, because without a slash they lead
    /// nowhere. The missing assignment and unit leave the two dashes at the end.
    /// </summary>
    [Theory]
    [InlineData("../../secrets", "session_..%2F..%2Fsecrets--.json")]
    [InlineData("a:b*", "session_a%3Ab%2A--.json")]
    [InlineData("Übung 1", "session_%C3%9Cbung%201--.json")]
    public void IdsCannotLeadOutOfTheFolder(string scenario, string expected) =>
        Assert.Equal(Path.Combine(Data, expected), ScenarioManager.GetSessionPath(new(scenario, null, null)));

    [Fact]
    public void TheSessionThatStartedLaterStays()
    {
        var early = MakeSession("talk", "early");
        _app.RunFrame(60);
        var late = MakeSession("talk", "late");

        ScenarioManager.SaveSessionToLocalStorage(late);
        // The order of saving does not decide, but the start time: "early" began 60 seconds before
        // "late" and is dropped, although it is saved last. The returned path is the same for
        // both.
        Assert.Equal("late", NameIn(ScenarioManager.SaveSessionToLocalStorage(early)));
    }

    [Fact]
    public void ASessionFromTheFutureDoesNotKeepTodaysFromBeingSaved()
    {
        var wrong = MakeSession("talk", "wrong clock");
        // By the rule that the later start stays, this session would block all others for 300
        // days. A start in the future therefore must not win.
        wrong.StartDateTime += TimeSpan.FromDays(300);
        ScenarioManager.SaveSessionToLocalStorage(wrong);
        Assert.Equal("today", NameIn(ScenarioManager.SaveSessionToLocalStorage(MakeSession("talk", "today"))));
    }

    [Fact]
    public void BrokenSessionsAreLeftOutAndKept()
    {
        Save("good", null, null, "Ann");
        // The three files differ in how they can be read: one cannot be deciphered, one is JSON
        // that breaks off, and one is complete JSON that was never enciphered and still counts.
        File.WriteAllText(Path.Combine(Data, "session_cut--.json"), "AAAA");
        File.WriteAllText(Path.Combine(Data, "session_torn--.json"), """{"scenarioID": """);
        File.WriteAllText(Path.Combine(Data, "session_plain--.json"), """{"scenarioID": "plain"}""");
        // The status file also begins with "session_" and ends with ".json", but must not be taken
        // for a session.
        new JsonSessionStatusWriter(Path.Combine(Data, "session_status.json")).StartSession("good");

        _app.Launch();
        Assert.Equal(["good", "plain"], ScenarioManager.LoadSessionsFromLocalStorage().Select(one => one.ScenarioID).Order());
        Assert.Contains(_app.Lines, line => line.Level == LogLevel.Error && line.Text.Contains("session_cut"));

        Save("cut", null, null, "new");
        // Saving under the name of a damaged file moves the old content aside instead of
        // overwriting it.
        Assert.Equal("AAAA", File.ReadAllText(Path.Combine(Data, "session_cut--.json.damaged")));
    }

    [Fact]
    public void DeletingSessionsLeavesOtherFilesAlone()
    {
        Save("talk", null, null, "Ann");
        // The name contains "session_" but does not begin with it, so a search that is too wide
        // would delete this file.
        string other = Path.Combine(Data, "my_session_notes.json");
        File.WriteAllText(other, "mine");
        ScenarioManager.DeleteSessionFromLocalStorage();
        Assert.Equal([other], Directory.GetFiles(Data));
    }

    [Fact]
    public void OtherProgramsSeeWhatIsPlayed()
    {
        string path = Path.Combine(Data, "session_status.json");
        var status = new JsonSessionStatusWriter(path);
        // An update before StartSession must not create the file, as other programs would take the
        // unit for one that is being played.
        status.UpdateSession("talk", 10, 1);
        Assert.False(File.Exists(path));

        status.StartSession("talk");
        status.UpdateSession("talk", 99.99f, 30);
        // 99.99 must not be rounded up to 100, which only CompleteSession writes, together with
        // "complete".
        Assert.Contains("""
            "moduleID":"talk","complete":false,"percentage":99.99,"playTime":30.0}
            """, File.ReadAllText(path));
        status.CompleteSession("talk", 31);
        Assert.Contains("""
            "complete":true,"percentage":100.0
            """, File.ReadAllText(path));
    }

    /// <summary>
    /// The cases are the limits of the text: no characters at all, and characters that need several
    /// bytes in UTF-8.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("Grüße 你好")]
    public void EncipheredTextComesBack(string text) =>
        Assert.Equal(text, EncryptionHelper.DecryptAES(EncryptionHelper.EncryptAES(text)));

    /// <summary>
    /// The start is taken from the application's clock and not from the computer's, so that
    /// RunFrame(60) puts exactly 60 seconds between two sessions.
    /// </summary>
    private Session MakeSession(string scenario, string name)
    {
        var session = new Session { ScenarioID = scenario, StartDateTime = _app.World.Clock.UtcNow.ToLocalTime() };
        session.SetState("name", name);
        return session;
    }

    /// <summary>
    /// Returns the path that was written to, which tests use to read, block or compare the file.
    /// </summary>
    private string Save(string scenario, string? assignment, string? unit, string name)
    {
        var session = MakeSession(scenario, name);
        (session.AssignmentID, session.UnitID) = (assignment, unit);
        return ScenarioManager.SaveSessionToLocalStorage(session);
    }

    private static string? NameIn(string path) => ScenarioManager.LoadSessionFromLocalStorage(path)!.GetState("name");
}
