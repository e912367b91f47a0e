/*
 * Checks the menu's pages for courses, class tasks, exercises, simulators and customised units,
 * with small units written for the purpose. Each test calls Open, which plays a graph of the menu
 * and a waiting step. It then sets courses, progress or selections and restarts the menu, which
 * builds its pages from them; RequestPanel leads straight to a page, and Find waits until it is
 * visible. The config, the profile and the content tracker are static state shared with the menu,
 * so they have to be set before the restart.
 */
using Mirevo.App.Tests.Accessibility;
using Mirevo.App.Tests.Sessions;
using Mirevo.App.Tests.StepGraph;
using Mirevo.Backend.Client;
using Mirevo.LocalServices;
using Mirevo.Selection;
using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.App.Tests.Selection;

/// <summary>Courses, tasks of a class, exercises by skill and simulators, as the menu offers them.</summary>
public sealed class CourseTests : IDisposable
{
    private readonly UnitApp _app = new("a", "b", "c");

    private TestApp App => _app.App;

    /// <summary>
    /// Looked up at each use, so that no test holds on to a menu that has been replaced.
    /// </summary>
    private ContentSelectionSequence Menu => App.World.Scenes.Find<ContentSelectionSequence>()!;

    private static ModuleProgression Progress => UserProfileManager.Instance!.UserProfile.ModuleProgression;

    private StatusUI.Status[] Statuses => [.. Find<CourseUnitSelectionUI>().Items.Select(static item => item.GetStatus())];

    public void Dispose() => _app.Dispose();

    [Fact]
    public void SkippingAUnitOpensTheNextOneAndLastsBeyondTheRun()
    {
        Open();
        OpenCourse(Unit("a"), Unit("b") with { LearnerSkippable = true }, Unit("c"));
        // Being skippable does not open a unit early: b stays locked until a is completed.
        Assert.Equal([StatusUI.Status.Play, StatusUI.Status.Locked, StatusUI.Status.Locked], Statuses);
        Progress.Update("a", "a", "task", 100, PercentageType.Absolute);
        // The progress was changed behind the menu's back, so the course is opened again to show
        // it.
        OpenCourse(Unit("a"), Unit("b") with { LearnerSkippable = true }, Unit("c"));
        Find<CourseUnitSelectionUI>().Items[1].Clicked.Raise();
        App.WaitFor("Leave it out");
        App.Run(1);
        App.Press("Leave it out");
        App.Run(1);
        // For the unit after it, one that was left out counts like a completed one: c is open now.
        Assert.Equal([StatusUI.Status.Complete, StatusUI.Status.Skipped, StatusUI.Status.Play], Statuses);

        _app.Restart();
        Assert.True(Progress.IsSkipped("b", "b", "task"));
        // Leaving a unit out does not close it for good; it still has a session and can be played.
        Assert.Equal("calm", _app.Play("b", session: UnitApp.Units.GetSession(new("b", "task", "b"))).GetState("mood"));
    }

    [Fact]
    public void WhoeverPlaysAUnitThatTheyHaveLeftOutOnAnotherComputerHasNotLeftItOut()
    {
        Open();
        // With the unit on this computer already, the button can play it at once.
        _app.Fetch("a");
        _app.Backend.Finish(UserProfileManager.Instance!.LoadEnrolledUserProfile("sam", "Sam"));
        OpenCourse(Unit("a") with { LearnerSkippable = true });
        // This goes straight to the backend, as from another computer, so the profile here has not
        // been told that Sam left the unit out.
        _app.Backend.Finish(APIHelper.Post<object>(
            "sessions", new { module = "a", deviceType = "WINDOWS", skipped = true, user = "sam", unit = "a", assignment = "task" }, default));
        Find<CourseUnitSelectionUI>().Items[0].Clicked.Raise();
        App.WaitFor("Leave it out");
        App.Run(1);
        App.Press("Play");
        App.RunUntil(static () => ContentTracker.Current.SelectedUniquePathwayUnitID == "a");
        Assert.NotNull(UnitApp.Units.GetSession(new("a", "task", "a"))); // The account has told.
        // The account's session has arrived, and it says that the unit was left out, but playing
        // it here counts for more.
        Assert.False(Progress.IsSkipped("a", "a", "task"));
    }

    [Fact]
    public void SeventeenUnitsMakeThreePagesAndADateAheadLocksWhatIsCompleted()
    {
        Open();
        // The progress is kept for the content, the unit's id in the course and the task. Unit 0
        // plays content a, so this completes the first of the seventeen.
        Progress.Update("a", "0", "task", 100, PercentageType.Absolute);
        var units = Enumerable.Range(0, 17).Select(static i => new Unit { Id = $"{i}", ContentId = "a", LockUntil = i == 0 ? "2999-01-12T08:00" : "" });
        OpenCourse([.. units]);
        var panel = Find<CourseUnitSelectionUI>();
        // A page is the parent of its cards, and it holds eight: 17 units make 8, 8 and 1.
        Assert.Equal([8, 8, 1], panel.Items.GroupBy(static item => item.Object.Parent).Select(static page => page.Count()));
        // The date outranks the progress: unit 0 is at 100 percent and still locked.
        Assert.Equal(StatusUI.Status.LockedByDate, Statuses[0]);
        App.WaitFor("From 2999-01-12");
    }

    [Theory]
    [InlineData(10, true)]
    [InlineData(11, false)]
    public void AClassWithFewTasksShowsThemAtOnce(int tasks, bool atOnce)
    {
        Open();
        ContentTracker.Current.UserContentMode = ContentTracker.Mode.Class;
        Config.SetCourses(Enumerable.Range(0, tasks).Select(static i => Task($"{i}", "a")).ToList());
        Menu.Restart();
        // Ten tasks are the limit: with ten, the class sees them straight away, with eleven it
        // gets the categories first.
        App.RunUntil(() => atOnce
            ? App.World.Scenes.Find<ClassViewUI>() is { Visible: true }
            : App.World.Scenes.Find<CategorySelectionUI>() is { Visible: true });
    }

    [Fact]
    public void AClassBeginsWithTheCourseThatIsSetFirst()
    {
        Open();
        ContentTracker.Current.UserContentMode = ContentTracker.Mode.Class;
        // The course comes first in the list and the single task second, so the class view has to
        // open at page 0.
        Config.SetCourses([new Assignment { ID = "task", Type = "pathway", CourseId = "course", Units = [Unit("a")] }, Task("1", "a")]);
        Menu.Restart();
        Assert.Equal(0, Find<ClassViewUI>().CurrentPageNumber);
    }

    [Fact]
    public void ACourseThatDoesNotSayForWhomItIsIsShown()
    {
        Open();
        // Neither an assignment nor a word about its audience goes with this course, and it must
        // be listed all the same.
        Config.SetCourses([new Course { ID = "course", Title = new() { ["en"] = "Bare course" }, Units = [Unit("a")] }]);
        Menu.Restart();
        Menu.RequestPanel(PanelType.Courses);
        App.WaitFor("Bare course");
    }

    /// <summary>Teachers write them on a web page.</summary>
    [Fact]
    public void NotesOfCoursesAreReadWithoutTheirTags()
    {
        Open();
        ContentTracker.Current.UserContentMode = ContentTracker.Mode.Class;
        var course = new Course { ID = "course", Note = new() { ["en"] = "<p>Bring <b>two</b> things:</p><ul><li>a pen</li></ul>" }, Units = [Unit("a")] };
        Config.SetCourses([new Assignment { ID = "task", Type = "pathway", CourseId = "course", Course = course, Units = [Unit("a")] }]);
        Menu.Restart();
        // Bold type leaves only its words, and each point of a list becomes a line with a dash.
        App.WaitFor("Bring two things:\n- a pen");
    }

    [Fact]
    public void APreparedUnitShowsThatItComes()
    {
        Open();
        var prepared = Task("1", "a") with { Module = new AssignmentModule { ContentId = "a", CustomisationId = "late" } };
        Directory.CreateDirectory(Path.Combine(_app.Content, "customisations"));
        // The backend serves this file; it gives content a its own title and description.
        File.WriteAllText(
            Path.Combine(_app.Content, "customisations", "late.json"),
            """{ "content": "a", "texts": { "en": { "title": "The late train", "description": "It is late." } } }""");
        Config.SetCourses([prepared]);
        // Fetched before the restart, so that the card can carry the title of the customisation.
        _app.Backend.Finish(Mirevo.Sessions.Customisations.CustomisationsStorage.Current.FetchCustomisationsByIds(["late"]));
        Menu.Restart();
        Menu.RequestPanel(PanelType.CustomisedUnits);
        App.WaitFor("Download");
        App.Run(1);
        App.Press("The late train");
        // Pressing the card starts the download; its state tells when it is finished.
        App.RunUntil(() => Find<CustomisedUnitsUI>().States[0]!.State.Downloaded is not null);
        App.WaitFor("Ready to play");
    }

    [Fact]
    public void ACourseIsCompletedAlthoughSomeOfItWasLeftOut()
    {
        Open();
        ContentTracker.Current.UserContentMode = ContentTracker.Mode.Class;
        Config.SetCourses([new Assignment { ID = "task", Type = "pathway", CourseId = "course", Units = [Unit("a"), Unit("b")] }]);
        // One unit of two is done, so the course is still to be played. Once the other is left
        // out, nothing is open and the course is complete.
        Progress.Update("a", "a", "task", 100, PercentageType.Absolute);
        Menu.Restart();
        Assert.Equal(StatusUI.Status.Play, Find<ClassViewUI>().ModuleItems[0]!.State.Status);
        Progress.SetSkipped("b", "b", "task", isSkipped: true);
        Menu.Restart();
        App.Run(1);
        Assert.Equal(StatusUI.Status.Complete, Find<ClassViewUI>().ModuleItems[0]!.State.Status);
    }

    [Fact]
    public void WhatThisVersionDoesNotKnowSaysSoAndCannotBePressed()
    {
        Open();
        ContentTracker.Current.UserContentMode = ContentTracker.Mode.Class;
        // The first task is fine, the second asks for content that nobody has, and the third is of
        // an unknown type.
        Config.SetCourses([Task("1", "a"), Task("2", "from-the-future"), Task("3", "a") with { Type = "hologram" }]);
        Menu.Restart();
        App.WaitFor("Not in this version");
        App.WaitFor("Here is a task that this version of Mirevo cannot show.");
        var cards = Find<ClassViewUI>().ModuleItems;
        Assert.True(cards[0]!.Object.FindAllInChildren<Button>()[0].IsInteractable);
        // The unknown content still has a card, but one without buttons. The unknown type has no
        // card at all, only the text, and its place in the list is null, so the positions match
        // those of the tasks.
        Assert.Empty(cards[1]!.Object.FindAllInChildren<Button>());
        Assert.Null(cards[2]);
    }

    [Fact]
    public void ExercisesAreFoundByAnyOfTheirSkillsAlsoAfterOneWasPlayed()
    {
        // The text goes into the unit's JSON as further properties, hence the comma at its start.
        _app.WriteUnit("calm", """, "type": "Exercise", "tags": ["composure", "storytelling"]""");
        _app.WriteUnit("kind", """, "type": "Exercise", "tags": ["empathy"]""");
        _app.WriteUnit("loud", """, "type": "Exercise", "tags": ["verbalDelivery"]""");
        // The units were written after the app had read the content, so the manifest is loaded
        // again.
        UnitApp.Units.Manifest = ScenarioManifest.Load(_app.Content);
        Open();
        Menu.Restart();
        Menu.RequestPanel(PanelType.Exercises);
        Assert.Equal(3, Find<ExerciseSelectionUI>().ModuleItems.Count);
        App.Run(1);
        App.Press("Choose skills");
        foreach (string skill in (string[])["Empathy", "Staying calm"])
        {
            App.WaitFor(skill);
            App.Run(1);
            App.Press(skill);
        }
        App.Press("Show exercises");
        // One matching skill is enough: "calm" and "kind" stay although neither has both skills,
        // and "loud" goes, which leaves 2 of 3.
        App.RunUntil(() => App.World.Scenes.Find<ExerciseSelectionUI>() is { Visible: true, ModuleItems.Count: 2 });
        ContentTracker.Current.ResetSelections(); // As each unit's end does.
        Menu.Restart();
        Menu.RequestPanel(PanelType.Exercises);
        App.Run(1);
        Assert.Equal(2, Find<ExerciseSelectionUI>().ModuleItems.Count);
        // The chosen skills outlast a unit but not the learner: a reset of the profile clears
        // them.
        UserProfileManager.Instance!.Reset();
        Assert.Empty(ContentTracker.Current.ExerciseFilters);
    }

    [Fact]
    public void ASituationThatCannotBeFetchedLeavesTheListAndTheNextTryWorks()
    {
        Directory.CreateDirectory(Path.Combine(_app.Content, "customisations"));
        File.WriteAllText(
            Path.Combine(_app.Content, "customisations", "late.json"),
            """{ "content": "a", "texts": { "en": { "title": "The late train", "description": "It is late." } } }""");
        Open();
        _app.Fetch("a");
        // The page shows the customisations of the selected unit, so one has to be selected first.
        ContentTracker.Current.SelectedUnitID = "a";
        Menu.Restart();
        Menu.RequestPanel(PanelType.Customisations);
        App.WaitFor("The late train");
        App.Run(1);
        // The fault spoils one request; it is not taken away, and the second press gets through.
        _app.Backend.Faults.Add(new Fault { Path = "/customisations/late", Status = 500 });
        App.Press("The late train");
        App.RunUntil(() => App.Errors.Count == 1);
        App.Run(1);
        Assert.True(Find<CustomisationSelectionUI>().Visible);
        App.Press("The late train");
        App.RunUntil(() => ContentTracker.Current.SelectedCustomisationID == "late");
        // The one error is from the first try; the second must not add another.
        Assert.Single(App.Errors);
    }

    [Fact]
    public void EveryPageIsThereForThoseWithoutAMouseAndThoseWhoOnlyHearIt()
    {
        _app.WriteUnit("calm", """, "type": "Exercise", "tags": ["composure", "storytelling"]""");
        _app.WriteUnit("talk", """, "type": "Simulator" """);
        UnitApp.Units.Manifest = ScenarioManifest.Load(_app.Content);
        Directory.CreateDirectory(Path.Combine(_app.Content, "customisations"));
        File.WriteAllText(
            Path.Combine(_app.Content, "customisations", "late.json"),
            """{ "content": "talk", "texts": { "en": { "title": "The late train", "description": "It is late." } } }""");
        Open();
        _app.Fetch("talk");
        ContentTracker.Current.UserContentMode = ContentTracker.Mode.Class;
        // Ten units make two pages of eight and two, so the controls for turning pages are checked
        // too.
        OpenCourse([.. Enumerable.Range(0, 10).Select(static i => Unit($"{i}") with { ContentId = "a" })]);
        ContentTracker.Current.SelectedUnitID = "talk";
        Check<CourseUnitSelectionUI>(PanelType.Units);
        Check<ClassViewUI>(PanelType.ClassView);
        Check<CourseSelectionUI>(PanelType.Courses);
        Check<ModuleSelectionUI>(PanelType.Simulators);
        Check<CustomisationSelectionUI>(PanelType.Customisations);
        Check<CategorySelectionUI>(PanelType.Categories);
        Check<ExerciseSelectionUI>(PanelType.Exercises);
        // The page of skills is reached from the exercises, so they have to be the last page
        // checked above.
        App.Press("Choose skills");
        App.WaitFor("Staying calm");
        App.Run(1);
        ControlsInReach.AssertAll(App.World, "Skills");

        // Opens a page directly, waits until it can be seen, and checks its controls. What is
        // still open is stopped first, so that the request is not held up by it.
        void Check<T>(PanelType page) where T : UIPanel
        {
            Menu.Panels.Stop();
            Menu.RequestPanel(page);
            Find<T>();
            App.Run(1);
            ControlsInReach.AssertAll(App.World, $"{page}");
        }
    }

    private static UserSessionConfig Config => UserSessionConfig.Current!;

    private static Unit Unit(string id) => new() { Id = id, ContentId = id };

    private static Assignment Task(string id, string unit) =>
        new() { ID = id, Type = "module", Module = new AssignmentModule { ContentId = unit } };

    private void Open()
    {
        AppSettings.Persistent.Content = ["*"];
        // With an avatar, the menu does not have to ask for one before a unit.
        UserProfileManager.Instance!.UserProfile.CurrentAvatar = "ines";
        // The waiting step follows the menu, so that a learner who has chosen a unit arrives
        // somewhere without the unit being played.
        var menu = new GenericStepNode { Prefab = new ContentSelectionTemplate() };
        StepSequencer.Instance!.ClearStackAndPlay(Sample.Graph("launch", menu, new WaitingStep()), "");
        App.WaitFor("Your progress stays on this computer.");
        App.Run(1);
    }

    /// <summary>
    /// Makes the units one course of a class and opens its page. Course and task are selected
    /// before the restart, because the page of units shows the selected course.
    /// </summary>
    private void OpenCourse(params Unit[] units)
    {
        Config.SetCourses([new Assignment { ID = "task", Type = "pathway", CourseId = "course", Units = units }]);
        (ContentTracker.Current.SelectedCourseID, ContentTracker.Current.SelectedAssignmentID) = ("course", "task");
        Menu.Restart();
        Menu.RequestPanel(PanelType.Units);
        App.Run(1);
    }

    private T Find<T>() where T : UIPanel
    {
        T? panel = null;
        // A panel can be in the scene before it is shown, so being found is not enough.
        App.RunUntil(() => (panel = App.World.Scenes.Find<T>()) is { Visible: true });
        return panel!;
    }
}
