/*
 * Plays the units of UnitApp and compares the saved session, the progress in the menu, the current
 * step and the reports. A unit stands still at its waits until a test calls OnExit("exit"): the
 * first exit completes "intro" (30) and reaches "end", the second ends the unit. "end" (100)
 * counts only once it is completed, as by LeaveCurrentSession(sessionCompleted: true), whereas
 * LeaveModule leaves it open. "onboarding" is a unit like any other until a test rewrites its
 * card.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.LocalServices;
using Mirevo.Selection;
using Mirevo.Selection.Steps;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Steps;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI;

namespace Mirevo.App.Tests.Sessions;

public sealed class UnitTests : IDisposable
{
    private readonly UnitApp _app = new("talk", "onboarding");

    private static ModuleProgression Progress => UserProfileManager.Instance!.UserProfile.ModuleProgression;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AUnitGoesOnWhereTheLearnerWasWhenTheApplicationEnded()
    {
        var session = _app.Play("talk");
        Assert.Equal("first wait", UnitApp.CurrentStep);
        Assert.Equal("calm", session.GetState("mood"));
        // Set before the step is left, so that the state is there when the next checkpoint, "end",
        // is passed.
        session.SetState("name", "Ann");
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");

        _app.Restart();
        Assert.Equal(30, Progress.Get("talk", null, null));
        var saved = _app.Saved("talk")!;
        session = _app.Play("talk", saved.CurrentCheckpointID, saved);
        Assert.Equal("second wait", UnitApp.CurrentStep);
        Assert.Equal("Ann", session.GetState("name"));
        // The saved session is resumed and not started anew, so it keeps its ID and counts one
        // resume.
        Assert.Equal(("server-1", 1), (session.ID, session.Resumes));
        Assert.Contains("resume server-1", _app.Reporter.Told);
    }

    [Fact]
    public void AChosenCheckpointCountsAlthoughTheUnitIsLoadedAgain()
    {
        _app.Play("talk");
        var chosen = UnitApp.Units.CurrentScenario!.FindCheckpoint("end");
        UnitApp.Units.LeaveModule();

        var unit = _app.Fetch("talk");
        // Chosen before loading, the other way round than in Play. Loading replaces the scenario,
        // as the last assertion shows, so the launch has to find the checkpoint again in the new
        // one and cannot rely on the chosen object.
        UnitApp.Units.SetLaunchSettings(unit, chosen);
        Assert.True(_app.Backend.Finish(UnitApp.Packs.LoadForPlayAsync(unit)).Passed);
        _app.Start();
        Assert.Equal("second wait", UnitApp.CurrentStep);
        Assert.NotSame(chosen, unit.Scenario!.FindCheckpoint("end"));
    }

    [Fact]
    public void RestartingAFinishedUnitDropsItsProgressAndMakesANewSession()
    {
        _app.Play("talk");
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        UnitApp.Units.LeaveCurrentSession(sessionCompleted: true);
        _app.App.Run(1);
        Assert.Equal(100, Progress.Get("talk", null, null));
        // The state that was sent last has to agree with the menu, or the learner would find less
        // than 100 elsewhere.
        Assert.Equal(100, Session.FromJson(_app.Reporter.State).PercentageComplete());

        var session = _app.Play("talk", session: _app.Saved("talk"), restart: true);
        // The menu falls from 100 to the 30 of "intro", and the second successful start gives
        // server-2. Had the old session been resumed, it would still be server-1.
        Assert.Equal(30, Progress.Get("talk", null, null));
        Assert.Equal("server-2", session.ID);
        Assert.Equal("server-2", _app.Saved("talk")!.ID);
    }

    /// <param name="isAhead">The clock was ahead when they finished it, and is right again.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyWhoeverChoosesToStartAgainGivesUpWhatTheyHaveReached(bool isAhead)
    {
        var finished = _app.Play("talk");
        // The finished session now seems to have begun an hour after the one that will replace it.
        // Comparing start times alone would make the old one win.
        if (isAhead)
            finished.StartDateTime += TimeSpan.FromHours(1);
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        UnitApp.Units.LeaveCurrentSession(sessionCompleted: true);

        var unasked = _app.Play("talk"); // As after an introduction.
        // Neither a session nor a restart was asked for, so this play-through must not replace the
        // finished one: 100 stays saved although the newer session has got less far.
        Assert.Null(unasked.RestartDateTime);
        UnitApp.Units.LeaveModule();
        Assert.Equal(100, _app.Saved("talk")!.PercentageComplete());

        var again = _app.Play("talk", session: _app.Saved("talk"), restart: true);
        UnitApp.Units.LeaveModule();
        // "intro" was reached but not completed, so the new session has 0. It replaces the 100 all
        // the same, because the learner asked for the restart.
        Assert.Equal(0, _app.Saved("talk")!.PercentageComplete());
        Assert.True(again.IsFurtherThan(finished));
        // 4000 seconds are more than the 3600 by which the clock was ahead.
        _app.App.Run(4000); // It stays so when the wrong time has come.
        Assert.True(again.IsFurtherThan(finished));
    }

    /// <param name="checkpoint">Where they begin the next time; null for the beginning.</param>
    /// <param name="applause">What happened before that.</param>
    [Theory]
    [InlineData(null, null)]
    [InlineData("intro", null)]
    [InlineData("end", "short")]
    public void WhatSomebodyDidBehindThatPointDoesNotCountWhenTheyPlayAgain(string? checkpoint, string? applause)
    {
        var session = _app.Play("talk");
        // The state goes back to what it was at the checkpoint chosen. "short" is set between
        // "intro" and "end", "long" behind "end". Beginning at the start or at "intro" therefore
        // gives null, and beginning at "end" gives "short". The journal text is also set behind
        // "intro" but stays in all three cases.
        session.SetState("applause", "short");
        session.SetState("generatedJournal_1/text", "You spoke.");
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        session.SetState("applause", "long");
        UnitApp.Units.LeaveCurrentSession(sessionCompleted: true);

        session = _app.Play("talk", checkpoint, _app.Saved("talk"));
        Assert.Equal(("calm", applause, "You spoke."), (session.GetState("mood"), session.GetState("applause"), session.GetState("generatedJournal_1/text")));
    }

    /// <param name="goesBack">They begin again with a checkpoint that they have completed.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheMenuShowsWhatIsKept(bool goesBack)
    {
        _app.Play("talk");
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        UnitApp.Units.LeaveModule();
        if (goesBack)
        {
            // Left at once, so "intro" is not completed a second time. Its earlier completion
            // still has to count.
            _app.Play("talk", "intro", _app.Saved("talk"));
            UnitApp.Units.LeaveModule();
        }
        Assert.Equal(30, Progress.Get("talk", null, null));
        _app.Restart();
        // The menu is now built from the saved sessions and must show the same 30 as before the
        // restart.
        Assert.Equal(30, Progress.Get("talk", null, null));
    }

    [Theory]
    [InlineData(true, "Ann")]
    [InlineData(false, null)]
    public void DeveloperToolsTakeUpTheSavedSessionOrBeginAnew(bool loadFromFile, string? name)
    {
        _app.Play("talk").SetState("name", "Ann");
        UnitApp.Units.SaveCurrentSessionToLocalStorage();
        _app.App.Run(1);

        // With true the saved session is taken up, name included. With false a new one takes its
        // place in storage as well, so the name is gone from both.
        UnitApp.Units.CreateCurrentSession(UnitApp.Units.CurrentUnitInfo!, loadFromFile);
        Assert.Equal(name, UnitApp.Units.CurrentSession!.GetState("name"));
        Assert.Equal(name, _app.Saved("talk")!.GetState("name"));
        // Only the session was exchanged: the texts of the unit must still be loaded.
        Assert.Equal("Hello", Localisation.GetText("hello"));
    }

    [Fact]
    public void AQuestionThatAnErrorInterruptedDoesNotFollowTheLearnerOutOfTheUnit()
    {
        _app.Play("talk");
        if (SystemUIManager.Instance is null)
            new SceneObject("System popups").Add<SystemUIManager>();
        _app.App.RunFrame();
        // This question stays unanswered while the error is shown over it. Leaving the unit from
        // the error has to remove it too.
        SystemUIManager.Show(SystemUIManager.UIType.FitText, new PopupOptions("End the talk?", "", "No", "Yes"), callback: static _ => { });
        _app.App.Run(0.5);
        SystemUIManager.Show(SystemUIManager.UIType.Error, new PopupOptions("Trouble", "", "Leave"), callback: static _ => UnitApp.Units.LeaveModule());
        _app.App.Run(0.5);
        _app.App.Press("Leave");
        _app.App.RunUntil(static () => UnitApp.Units.CurrentSession is null);
        // Gives a question that is still waiting the time to come up again.
        _app.App.Run(1);
        Assert.False(SystemUIManager.PopupShowing);
    }

    [Fact]
    public void WithoutTheServerAUnitRunsAndItsSessionHasNoForeignID()
    {
        _app.Play("talk");
        UnitApp.Units.LeaveModule();
        _app.Reporter.IsDown = true;
        // The failed start yields no ID. Keeping server-1 would mix this play-through with the one
        // before.
        Assert.Null(_app.Play("talk", restart: true).ID);
        Assert.Equal("first wait", UnitApp.CurrentStep);

        _app.Reporter.IsDown = false;
        // Only one start has succeeded so far, so the saved session gets server-2 as soon as the
        // server answers.
        Assert.Equal("server-2", _app.Play("talk", session: _app.Saved("talk")).ID);
    }

    [Fact]
    public void NoUnitBeginsInAnOldPause()
    {
        // Set outside the unit: if the launch did not lift it, the unit would begin paused.
        PauseControl.SetHard(true);
        _app.Play("talk");
        Assert.False(AppSettings.HardPaused);
    }

    [Fact]
    public void TheOnboardingRunsBeforeTheFirstUnit()
    {
        _app.WriteUnit("onboarding", """, "isOnboardingUnit": true""");
        // The restart reads the new card. It also sets CompletedOnboarding to true, so that is set
        // to false only after it.
        _app.Restart();
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = false;

        // The onboarding takes the place of "talk" for now, but unit and checkpoint have to be
        // remembered: in the end "talk" begins at the second wait.
        _app.Play("talk", "end");
        Assert.Equal("onboarding", UnitApp.Units.CurrentUnitInfo!.ID);
        // The two exits pass the first and the second wait and reach the end node, which ends the
        // unit.
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        StepSequencer.Instance.CurrentStep!.OnExit("exit");

        _app.App.RunUntil(() => UnitApp.Units.CurrentUnitInfo!.ID == "talk" && UnitApp.CurrentStep == "second wait");
        Assert.True(UserProfileManager.Instance.UserProfile.CompletedOnboarding);
        // The order matters: the onboarding is completed before "talk" is started, and "talk" is
        // not reported as started before that.
        Assert.Equal(["start onboarding", "complete onboarding", "start talk"],
            _app.Reporter.Told.Where(told => told.StartsWith("start") || told.StartsWith("complete")));
    }

    [Fact]
    public void WhoeverLeavesAtTheEndOfTheOnboardingStaysInTheMenu()
    {
        _app.WriteUnit("onboarding", """, "isOnboardingUnit": true""");
        _app.Restart();
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = false;
        _app.Play("talk");
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        // From here on answers wait, so the end of the onboarding is still in progress when the
        // learner leaves.
        _app.Reporter.IsSlow = true;
        StepSequencer.Instance.CurrentStep!.OnExit("exit");

        UnitApp.Units.LeaveModule();
        // The late answers must neither start "talk" nor make the interrupted work fail, for which
        // the log is searched below.
        _app.Reporter.AnswerAll();
        _app.App.Run(2);
        Assert.Equal("launch 2", UnitApp.CurrentStep);
        Assert.Null(UnitApp.Units.CurrentSession);
        Assert.DoesNotContain(_app.App.Lines, static line => line.Text.Contains("its work failed"));
    }

    [Fact]
    public void LeavingAUnitLeadsBackToTheLaunchGraph()
    {
        _app.Play("talk");
        UnitApp.Units.LeaveModule();
        Assert.False(StepSequencer.Instance!.InsideContent);
        Assert.Null(UnitApp.Units.CurrentSession);
        // The texts belong to the unit, so the key no longer finds any after leaving.
        Assert.Equal("", Localisation.GetText("hello"));
        Assert.Equal("intro", _app.Saved("talk")!.CurrentCheckpointID);
    }

    [Fact]
    public void TheLearnerCanGoBackToACheckpointWithinTheUnit()
    {
        _app.Play("talk");
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        Assert.Equal("second wait", UnitApp.CurrentStep);

        // The menu lies on top of the unit, which is paused softly meanwhile. Choosing a
        // checkpoint has to remove both the menu and the pause.
        StepSequencer.Instance.PushStackAndPlay(Sample.Graph("menu", new CheckpointSelectionNode()));
        _app.App.Run(1);
        Assert.True(AppSettings.SoftPaused);
        // "Beginning" is what the terms of the unit call "intro". The text lies inside the button,
        // so the button is looked for among its parents.
        _app.App.World.Scenes.FindAll<Text>().Single(text => text.Value == "Beginning").Object.FindInParents<Button>()!
            .Clicked.Raise();
        _app.App.RunUntil(() => UnitApp.CurrentStep == "first wait");
        Assert.False(AppSettings.SoftPaused);
    }

    [Fact]
    public void ReportsStillNameTheUnitOfWhoeverHasGoneBack()
    {
        _app.Play("talk");
        // Going back launches the unit again from within, and its ID must still be known to a
        // report made afterwards.
        CheckpointMenu.PlayFrom(UnitApp.Units.CurrentScenario!.FindCheckpoint("end")!);
        DashboardReporter.Send("Something is wrong", "");
        string reports = Path.Combine(_app.App.World.Services.Get<ApplicationFolders>().PersistentData, "reports");
        Assert.Contains("SCENARIO_ID = talk", File.ReadAllText(Assert.Single(Directory.GetFiles(reports))));
    }

    [Fact]
    public void WhoGoesBackBehindATalkIsJudgedByThatTalk()
    {
        var session = _app.Play("talk");
        Say("First go");
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        Say("Second go");
        // "First go" was said before "end" and "Second go" behind it. Going back to "end" has to
        // bring back the results as they were there, so only the first is left.
        CheckpointMenu.PlayFrom(UnitApp.Units.CurrentScenario!.FindCheckpoint("end")!);
        var talk = Assert.IsType<ChatResult>(ResultStorage.Current.GetResultById("talk"));
        Assert.Equal("First go", Assert.Single(talk.Chat).Transcript);

        void Say(string words)
        {
            session.SetState("words", words);
            // Create begins the result with this ID afresh and Add appends the words taken from
            // the session state. The second call of Say therefore replaces the first transcript
            // and does not join it.
            foreach (var process in new[] { TranscriptResultNode.NodeProcess.Create, TranscriptResultNode.NodeProcess.Add })
                new MVNodeGraph("talk").Add("said", new TranscriptResultNode { ID = "talk", Process = process, TranscriptState = "words" }).OnEnter();
        }
    }

    [Fact]
    public void CheckpointsAreReportedWithTheUnitsProgress()
    {
        _app.Play("talk");
        // These two seconds at the first wait are the time reported for "end". Its fraction
        // depends on the frames, so only the beginning and the end of the report are compared.
        _app.App.Run(2);
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        Assert.Contains("checkpoint intro 30", _app.Reporter.Told);
        Assert.Contains(_app.Reporter.Told, told => told.StartsWith("Passed end {\"time\":2.")
            && told.EndsWith("\"completionContribution\":100.0,\"moduleCompletion\":100.0,\"context\":\"\"}"));
    }

    [Fact]
    public void TimeInAMenuDoesNotCountAsPlayed()
    {
        var session = _app.Play("talk");
        float before = session.SecondsPlayed;
        SomePanel.Open();
        _app.App.Run(10);
        SomePanel.Close();
        _app.App.Run(1);
        // Of the 11 seconds that pass, the 10 with the panel open do not count. The tolerance
        // allows for the length of frames.
        Assert.Equal(1, session.SecondsPlayed - before, tolerance: 0.1f);
    }

    /// <param name="expected">Who uses the application after the unit.</param>
    [Theory]
    [InlineData("shared1", "class-ann", null)]
    [InlineData("shared1", "", "ann")]
    [InlineData("personal", "class-ann", "ann")]
    public void ALearnerOfAClassIsSignedOutOfASharedDeviceAfterAUnit(string usage, string classLearner, string? expected)
    {
        // Both conditions are needed for signing out: a shared device and a learner of a class. If
        // either is missing, Ann stays.
        Keys.UsageMode.Set(usage, Layer.Volatile);
        var profiles = UserProfileManager.Instance!;
        profiles.CreateGuestUserProfile("ann", "Ann");
        profiles.UserProfile.UserSessionConfig.ClassLearnerId = classLearner;
        // The guest has a new profile, so what the launch set for the one before does not hold
        // here.
        profiles.UserProfile.CompletedOnboarding = true;
        _app.Play("talk");

        UnitApp.Units.LeaveCurrentSession(sessionCompleted: true);
        Assert.Equal(expected, profiles.UserProfile.ID);
        Assert.Equal(expected is null, _app.Reporter.Told.Contains("out"));
    }

    [Fact]
    public void SessionsOfTheFirstVersionLearnHowTheirCheckpointsCount()
    {
        // This JSON has neither a version nor percentages. Playing it has to take the 30 of
        // "intro" from the unit; "end" is only reached and adds nothing.
        var old = Session.FromJson("""{ "scenarioID": "talk", "passedCheckpoints": [{ "id": "intro", "complete": true }] }""");
        var session = _app.Play("talk", "end", old);
        Assert.Equal((Session.CURRENT_VERSION, 30), (session.Version, session.PercentageComplete()));
    }

    [Theory]
    [InlineData(false, "", "first")]
    [InlineData(true, "", "only")]
    [InlineData(true, "kept", "kept")]
    public void LearnersWhoTakePartGetAVariantAndKeepIt(bool agrees, string before, string expected)
    {
        var session = _app.Play("talk");
        session.SegmentationGroup = before;
        UserProfileManager.Instance!.UserProfile.UserSubmitResponseToAgreement("study", agrees);
        // Whoever agrees has a single segment to get, so the result is fixed however one is
        // picked. Whoever does not agree gets the first of two. A group from before stays even
        // though it is not among the segments.
        var template = new UserSegmentationSelectionTemplate
        {
            AgreementKey = "study",
            SegmentIDs = agrees ? ["only"] : ["first", "second"],
        };
        StepSequencer.Instance!.PushStackAndPlay(
            Sample.Graph("study", new GenericStepNode { Prefab = template }, new WaitingStep()));
        _app.App.RunUntil(() => UnitApp.CurrentStep == "study 2");
        Assert.Equal(expected, session.SegmentationGroup);
        // Only a new assignment is reported; for a group that was kept, no such event may be sent.
        Assert.Equal(before == "", _app.Reporter.Told.Contains($"Segmented {expected} {{}}"));
    }

    [Fact]
    public void AUnitThatDoesNotLoadCanBeFetchedAgain()
    {
        var unit = _app.Fetch("talk");
        Assert.True(unit.IsDownloaded());
        // Damages only the downloaded copy under "packs". The source under "content" stays whole,
        // so that downloading again can succeed.
        foreach (string file in Directory.GetFiles(_app.App.Folder, "graph.json", SearchOption.AllDirectories)
            .Where(static file => file.Contains("packs")))
        {
            File.WriteAllText(file, "damaged");
        }

        Assert.False(_app.Backend.Finish(UnitApp.Packs.LoadForPlayAsync(unit)).Passed);
        // The failed load must not leave the unit stuck: the check passes, and Play, which
        // downloads before loading, reaches the first wait.
        Assert.True(UnitApp.Packs.CheckDownloadUnitAndDependencies(unit).Passed);
        _app.Play("talk");
        Assert.Equal("first wait", UnitApp.CurrentStep);
    }

    [Fact]
    public void AGraphCanPlayAUnitThatIsNotHereYet()
    {
        // Nobody has fetched "talk" here, so the node has to download and load it by itself.
        StepSequencer.Instance!.ClearStackAndPlay(
            Sample.Graph("kiosk", new LaunchModuleNode { OverWriteLaunchSettings = true, ModuleID = "talk" }), "");
        _app.App.RunUntil(static () => UnitApp.CurrentStep == "first wait");
    }

    [Fact]
    public void ACopyOfAUnitAppearsWithTheNextStart()
    {
        _app.WriteUnit("copy", """, "texts": { "name": { "en": "My unit", "de": "Meine Lektion" } }""");
        _app.Restart();
        UnitApp.Units.Manifest.MakeTerms();
        Assert.Equal("copy", _app.Play("copy").ScenarioID);
    }

    [Fact]
    public void AFailedDownloadCanBeTriedAgain()
    {
        var unit = UnitApp.Units.GetUnitInfoByID("talk")!;
        // The fault holds for many calls, so that repeated attempts within one download do not get
        // past it.
        _app.Backend.Faults.Add(new Fault { Path = "/content/talk", Cut = true, Calls = 100 });
        Assert.False(_app.Backend.Finish(UnitApp.Packs.DownloadForPlayAsync(unit)).Passed);
        // A broken download must not keep a share of its progress. The value runs from 0 to 1, not
        // to 100.
        Assert.Equal((0, false), (unit.DownloadPercentage, unit.Downloaded));
        _app.Backend.Faults.Clear();
        _app.Fetch("talk");
        Assert.Equal((1, true), (unit.DownloadPercentage, unit.Downloaded));
    }
}
