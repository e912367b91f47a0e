/*
 * Opens, replaces and closes the application's panels while the unit "good" plays, and checks what
 * that does to the two kinds of pause, to the clock and to the place of the player. A soft pause
 * holds the flow, a hard pause also stops time; panels, commands, the window and PauseControl can
 * begin one. Tests steer through Hub, the Pause command, Escape or the text of a button, then let
 * the application run so that panels can finish opening or closing before the checks. Those about
 * signing out first leave the unit through GoToMenuAsRobin.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.Core.Errors;
using Mirevo.Dialogs.Speaking;
using Mirevo.Engine.Input;
using Mirevo.LocalServices;
using Mirevo.Menus.Hub;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Reporting;
using Mirevo.UI;
using Mirevo.UI.Typing;
using Mirevo.Voice.Sounds;
using SDL;
using static Mirevo.Menus.Hub.ApplicationUI;

namespace Mirevo.App.Tests.Menus;

/// <summary>The application's panels over a unit that plays.</summary>
public sealed class HubTests : IDisposable
{
    private const string CannotPause = "This moment cannot be paused. Try again in a little while.";

    private readonly UnitApp _app = new("good");

    /// <summary>
    /// Both kinds of pause are allowed by hand once the unit plays, so a test about a refusal has
    /// to take the permission away itself.
    /// </summary>
    public HubTests()
    {
        _app.Play("good");
        App.RunFrame();
        (AppSettings.SoftPauseAllowed, AppSettings.HardPauseAllowed) = (true, true);
    }

    /// <summary>
    /// Looked up at each use instead of kept in a field, so that a test which restarts the
    /// application gets the current one.
    /// </summary>
    private static ApplicationUI Hub => ApplicationUI.Instance!;

    private static PlayerRig Rig => PlayerRigManager.Instance!.ActiveRig;

    private TestApp App => _app.App;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AfterManyRequestsTheLastPanelIsOpenAndCanBeUsed()
    {
        // The frame between the two requests grows from 0 to 0.72 seconds, so that the second one
        // meets the first panel at ever later moments of its opening.
        for (int i = 0; i < 25; i++)
        {
            Hub.OpenPanel(PanelType.LeaveModule);
            App.RunFrame(0.03 * i);
            Hub.OpenPanel(PanelType.Checkpoints);
        }
        Hub.OpenPanel(PanelType.LeaveModule);
        App.Run(3);
        Assert.True(Hub.IsOpen(PanelType.LeaveModule));
        // One popup and no lock on presses: the replaced panels have left nothing behind that
        // would lie over the last one or keep it from being used.
        Assert.Single(App.World.Scenes.FindAll<PopupUI>());
        Assert.False(UIInput.LockUIPresses);
        Assert.True(AppSettings.SoftPaused);
        App.Press("Stay");
        App.Run(1);
        Assert.False(AppSettings.SoftPaused);
    }

    [Fact]
    public void APauseIsRefusedWithANoticeWhileAPanelIsOpen()
    {
        Hub.OpenPanel(PanelType.LeaveModule);
        App.Run(1);
        CommandsCentre.InvokeCommand(Command.Pause);
        App.Run(1.5);
        // The notice is there after 1.5 seconds and gone after 2.5. The panel's own soft pause
        // does not keep it from ending.
        Assert.NotNull(App.Find(CannotPause));
        Assert.False(AppSettings.HardPaused);
        App.Run(1);
        Assert.Null(App.Find(CannotPause));
    }

    [Fact]
    public void WhoTypesCanPauseAndTypesOnAfterwards()
    {
        var form = new SceneObject("Screen").Add<Canvas>().AddChild<FreeformTypeInFormHandler>();
        form.Setup();
        App.Run(0.1);
        // Found by its term and not its text, and raised directly.
        var pause = App.World.Scenes.Find<UnitMenu>()!.Object.FindAllInChildren<Button>().Find(static button => button.Term == "menu/pause")!;
        Assert.True(pause.IsInteractable);
        pause.Clicked.Raise();
        App.WaitFor("Paused");
        App.Run(1);
        App.Press("Go on");
        App.Run(1);
        // Both at once: the pause is over, and the selection is back on the field, so the next key
        // goes into the answer again.
        Assert.Equal((false, form.Field.Object), (AppSettings.HardPaused, UserInterface.Of(App.World).Selection.Selected));
    }

    [Fact]
    public void NoTypedAnswerShowsBehindAQuestionOfTheApplication()
    {
        var typing = new SceneObject("Screen").Add<Canvas>().AddDialog<DialogUI>("Typing");
        typing.StandBelowFaces();
        typing.Show();
        App.Run(1);
        Hub.OpenPanel(PanelType.LeaveModule);
        App.Run(1);
        // The dialog is only made invisible and not closed, so what was typed can come back with
        // it.
        Assert.Equal(0, typing.Object.Get<Group>().Opacity);
        App.Press("Stay");
        App.Run(1);
        Assert.Equal(1, typing.Object.Get<Group>().Opacity);
    }

    [Fact]
    public void ThePauseLeadsToAQuietPlaceAndBack()
    {
        // The assignment sets the camera's field of view and gives view the same value. With 41
        // set just before the pause, the check at the end can tell a view that was put back from
        // one that was merely reset.
        var (place, view) = (Rig.RootTransform.Position, Rig.CameraController!.Camera!.FieldOfView = 41);
        var controls = App.World.Scenes.Find<ProgressionControls>()!;
        // Stands for a step that waits for the learner to go on; the handler itself has nothing to
        // do.
        ProgressionControls.OnProgressionUserRequest += static _ => { };
        App.RunFrame();
        Assert.True(controls.Visible);
        CommandsCentre.InvokeCommand(Command.Pause);
        App.WaitFor("Paused");
        App.Run(1);
        App.Press("Go to a quiet place");
        App.WaitFor("Breathe");
        // The quiet place lies far away from the unit, so a distance above 100 means that the rig
        // has really been moved.
        Assert.True(Vector3.Distance(place, Rig.RootTransform.Position) > 100);
        CommandsCentre.InvokeCommand(Command.Pause); // Nobody can go on from here.
        Assert.True(AppSettings.HardPaused);

        App.Run(1);
        Assert.False(controls.Visible);
        App.Press("Back to the pause");
        App.WaitFor("Paused");
        // Compared before "Go on" is pressed: place and view are back as soon as the pause shows
        // again, not only once it ends.
        Assert.Equal((place, view), (Rig.RootTransform.Position, Rig.CameraController.Camera.FieldOfView));
        App.Run(1);
        App.Press("Go on");
        App.Run(1);
        Assert.False(AppSettings.HardPaused);
        Assert.False(Hub.CheckIfAnyPanelIsOpen());
    }

    /// <param name="hasWord">The learner was answering, and time stands still.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatIsChosenInTheHeadsetsMenuHappensOnceTheLearnerIsBack(bool hasWord)
    {
        var place = Rig.RootTransform.Position;
        // The hold is enabled only in the second case. It decides whether the menu also stops the
        // clock: without it, time runs on while the menu is open.
        new SceneObject("Answer").Add(new PauseHold { Kind = PauseHold.Kinds.Turn, Enabled = hasWord });
        PauseMenu.Instance!.Pause();
        App.WaitFor("Leave this unit");
        App.Run(1);
        Assert.True(Vector3.Distance(place, Rig.RootTransform.Position) > 100);
        Assert.Equal(hasWord, App.World.Clock.Delta == 0);
        App.Press("Leave this unit");
        App.WaitFor("Leave this unit?");
        // The question about leaving may only appear once the rig is back where the learner was,
        // or it would be asked in the quiet place.
        Assert.Equal(place, Rig.RootTransform.Position);
    }

    [Fact]
    public void ThePanelOfCheckpointsHoldsTheFlowUntilTheLearnerHasChosen()
    {
        var person = new SceneObject("Somebody").Add(new Receiver());
        // The unit has only just begun, so the checkpoints are unlocked for "The end" to be open
        // to choice.
        Keys.UnlockCheckpoints.Set(true);
        Hub.OpenPanel(PanelType.Checkpoints);
        App.WaitFor("The end");
        Assert.True(person.IsHeld);
        App.Run(1);
        App.Press("The end");
        App.Run(1);
        // The choice has taken the unit to this step, and closing the panel has ended the hold on
        // the person.
        Assert.Equal("second wait", UnitApp.CurrentStep);
        Assert.False(person.IsHeld);
    }

    /// <summary>Wherever the learner was when they left.</summary>
    [Theory]
    [InlineData("question")]
    [InlineData("pause")]
    [InlineData("pause without a panel")]
    [InlineData("error in a pause")]
    [InlineData("headset's menu")]
    [InlineData("quiet place of a headset")]
    public void NobodyTakesAPauseAlongWhenTheyLeave(string from)
    {
        // Whatever the case, it ends with a button "Leave" on the screen and a soft pause in
        // force, which the common part below relies on. A new case has to do the same.
        switch (from)
        {
            case "question":
                Hub.OpenPanel(PanelType.LeaveModule);
                break;
            case "pause":
                CommandsCentre.InvokeCommand(Command.Pause);
                App.Run(1);
                Hub.OpenPanel(PanelType.LeaveModule);
                break;
            case "pause without a panel":
                PauseControl.SetHard(true);
                Hub.OpenPanel(PanelType.LeaveModule);
                break;
            case "error in a pause":
                CommandsCentre.InvokeCommand(Command.Pause);
                App.Run(1);
                // This popup leaves the unit by its own callback, without the question about
                // leaving, and asks for a hard pause on top of the one that is there.
                new ErrorDialogs().Show(new ErrorPopup("Title", "Message", ["Leave"], HardPause: true, static _ => ScenarioManager.Instance!.LeaveModule()));
                break;
            case "headset's menu":
                Hub.OpenPanel(PanelType.VRMenu);
                App.Run(1);
                App.Press("Leave this unit");
                break;
            case "quiet place of a headset":
                PauseMenu.Instance!.Pause();
                App.WaitFor("Leave this unit");
                App.Run(1);
                App.Press("Leave this unit");
                App.WaitFor("Leave this unit?");
                break;
        }
        App.Run(1);
        Assert.True(AppSettings.SoftPaused);
        App.Press("Leave");
        App.RunUntil(static () => !InsideContent);
        App.Run(1);
        // Outside the unit neither pause may be left: a time scale other than 1 would slow down or
        // stop the menu, too.
        Assert.Equal((false, 1), (AppSettings.SoftPaused, App.World.Clock.TimeScale));
    }

    [Fact]
    public void APauseWithoutAPanelEndsWithAnyPauseButtonButNotBehindAPanel()
    {
        PauseControl.SetHard(true);
        Hub.OpenPanel(PanelType.LeaveModule);
        App.Run(1);
        // With the panel open, the command must not reach the hard pause behind it, which
        // therefore still holds after "Stay". The same command ends it once the panel is gone.
        CommandsCentre.InvokeCommand(Command.Pause);
        App.Press("Stay");
        App.Run(1);
        Assert.True(AppSettings.HardPaused);
        CommandsCentre.InvokeCommand(Command.Pause);
        Assert.False(AppSettings.HardPaused);
    }

    /// <param name="isBehindError">Something else than leaving has paused.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ComingBackToTheWindowEndsOnlyThePauseThatLeavingBegan(bool isBehindError)
    {
        // This pause is there before the window is left, so coming back must not end it. In the
        // other case leaving began the pause, and coming back ends it.
        if (isBehindError)
            PauseControl.SetHard(true);
        App.World.SetPaused(true);
        Assert.True(AppSettings.HardPaused);
        App.World.SetPaused(false);
        Assert.Equal(isBehindError, AppSettings.HardPaused);
    }

    [Fact]
    public void EscapeTakesBackTheLastThingAndAsksAboutLeavingOnlyWhenNothingIsLeft()
    {
        // Goes down the order in which Escape looks for something to take back: the open menu, the
        // panel of the pause, a pause without a panel. Only when none is left does it ask about
        // leaving, and not while menus are forbidden.
        var menu = App.World.Scenes.Find<UnitMenu>()!;
        menu.OpenMenu();
        App.RunFrame();
        Escape();
        Assert.False(menu.IsOpen);
        Assert.False(Hub.CheckIfAnyPanelIsOpen());

        CommandsCentre.InvokeCommand(Command.Pause);
        App.Run(1);
        Escape();
        App.Run(1);
        Assert.False(AppSettings.HardPaused);

        PauseControl.SetHard(true);
        Escape();
        Assert.False(AppSettings.HardPaused);

        Hub.AllowUIMenus = false; // Something loads.
        Escape();
        Assert.False(Hub.CheckIfAnyPanelIsOpen());
        Hub.AllowUIMenus = true;
        Escape();
        Assert.True(Hub.IsOpen(PanelType.LeaveModule));
    }

    [Fact]
    public void EscapeClosesWhatLiesOnTopAlsoBehindANotice()
    {
        int presses = 0;
        var dialog = new SceneObject("Screen").Add<Canvas>().AddDialog<DialogUI>("Tips");
        // Cross names the button that Escape presses for this dialog, so the count shows that the
        // press went there.
        dialog.Cross = dialog.AddButton("Back", () => presses++);
        dialog.Show();
        App.Run(1);
        // Lasts ten seconds, so it still lies on top when Escape comes, but it must not catch the
        // key.
        SystemUIManager.ShowNotification("Your report has arrived.", 10);
        App.Run(0.5);
        Escape();
        Assert.Equal(1, presses);
        Assert.False(Hub.CheckIfAnyPanelIsOpen());
    }

    [Fact]
    public void AnOpenMenuMakesRoomForThePageThatOpens()
    {
        var menu = App.World.Scenes.Find<UnitMenu>()!;
        menu.OpenMenu();
        App.RunFrame();
        Assert.True(menu.IsOpen);
        new SceneObject("Screen").Add<Canvas>().AddDialog<DialogUI>("Report").Show();
        App.RunFrame();
        Assert.False(menu.IsOpen);
    }

    /// <param name="wayOut">Null for a question that has to be answered.</param>
    [Theory]
    [InlineData("", null, 0)]
    [InlineData("Leave", 0, 0)]
    [InlineData("Leave", null, null)]
    public void EscapeAnswersSystemPopupsThatHaveAWayOut(string second, int? wayOut, int? expected)
    {
        // Stays null as long as nothing is pressed, which tells a question left open from an
        // answer of 0, the first button. With "Stay" and "Leave" a WayOut of 0 makes Escape answer
        // 0, while a WayOut of null leaves the question standing.
        int? answer = null;
        SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions("End?", "", "Stay", second) { WayOut = wayOut }, callback: pressed => answer = pressed);
        App.Run(1);
        Escape();
        Assert.Equal(expected, answer);
        Assert.False(Hub.CheckIfAnyPanelIsOpen());
    }

    /// <summary>Whoever enters the code of a class is asked for their name over the page for codes.</summary>
    [Theory]
    [InlineData(null, null)]
    [InlineData(0, 0)]
    public void EscapeClosesNoPageBehindAQuestion(int? wayOut, int? expected)
    {
        int? answer = null;
        Hub.OpenPanel(PanelType.Pincode);
        App.Run(1);
        // DoNotShow takes the place of the second button, so that "Submit" is the third. With no
        // WayOut, Escape must neither answer nor close the page for codes behind the question.
        CommonUIManager.Instance!.Show(new PopupOptions("Who are you?", "", "I am new here", PopupOptions.DoNotShow, "Submit") { WayOut = wayOut }, ["Amina"], pressed => answer = pressed);
        App.Run(1);
        Escape();
        Assert.Equal(expected, answer);
        Assert.True(Hub.IsOpen(PanelType.Pincode));
    }

    [Fact]
    public void WhoeverWantsToLeaveCanAlsoWhileAQuestionIsOpen()
    {
        // Without leave to pause softly, going to another part is blocked, while the ways to
        // accessibility and out of the unit stay free, in the menu and in the headset's menu
        // alike.
        AppSettings.SoftPauseAllowed = false;
        App.World.Scenes.Find<UnitMenu>()!.OpenMenu();
        App.RunFrame();
        Assert.Equal((false, true, true), (IsFree("Go to another part"), IsFree("Accessibility"), IsFree("Leave this unit")));
        Hub.OpenPanel(PanelType.VRMenu);
        App.Run(1);
        Assert.Equal((true, true), (IsFree("Accessibility"), IsFree("Leave this unit")));

        bool IsFree(string way) => App.FindButton(way)!.IsInteractable;
    }

    [Fact]
    public void TheClickThatOpensAPanelIsHeardAtOnceAlsoIfThePanelStopsTime()
    {
        // The hold makes the panel stop time altogether, which the check of HardPaused confirms.
        new SceneObject("Answer").Add(new PauseHold { Kind = PauseHold.Kinds.Turn });
        App.World.Scenes.Find<UnitMenu>()!.OpenMenu();
        App.Run(1);
        App.Press("Leave this unit");
        App.Run(2);
        Assert.True(AppSettings.HardPaused);
        // Two seconds are enough for the click to end. A sound that had been stopped together with
        // time would still count as playing.
        Assert.False(AudioController.Instance!.IsPlayingSound(UISounds.Click));
    }

    /// <summary>The menu is a pause itself.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheHeadsetsMenuLeadsToWhatNeedsAPauseIfTheStepAllowsOne(bool isAllowed)
    {
        // Only makes the developer menu appear among the ways; whether it can be pressed then
        // depends on the soft pause.
        Keys.DeveloperMode.Set(true);
        AppSettings.SoftPauseAllowed = isAllowed;
        Hub.OpenPanel(PanelType.VRMenu);
        App.Run(1);
        Assert.Equal(isAllowed, App.FindButton(Localisation.GetText("developer/menu"))!.IsInteractable);
    }

    [Fact]
    public void TheIntroductionCanBeLeftWithoutAKeyboard()
    {
        // Writes the unit anew with one more property. The restart comes before Play so that the
        // changed unit is the one that is loaded.
        _app.WriteUnit("good", """, "isOnboardingUnit": true""");
        _app.Restart();
        _app.Play("good");
        App.RunFrame();
        App.World.Scenes.Find<UnitMenu>()!.OpenMenu();
        App.RunFrame();
        Assert.True(App.FindButton("Leave this unit")!.IsInteractable);
    }

    [Fact]
    public void TheMenuOffersWhatLeadsOnFromHere()
    {
        Assert.Equal(["Go to another part", "Accessibility", "Leave this unit"], Ways());
        // Sets the course and the assignment to the same ID. Within an assignment the way to
        // another part falls away.
        ContentTracker.Current.SelectedCourseID = ContentTracker.Current.SelectedAssignmentID = "course";
        Assert.Equal(["Accessibility", "Leave this unit"], Ways());
        ScenarioManager.Instance!.LeaveModule();
        App.Run(1);
        // After the unit has been left, the same search finds the ways of the main menu, in the
        // order in which they are shown.
        Assert.Equal(["Your profile", "Settings", "Accessibility", "Enter a code", "Quit Mirevo"], Ways());

        static string[] Ways() => [.. MenuWay.FindAll().Select(static way => Localisation.GetText(way.Term))];
    }

    /// <param name="isReplaced">Another panel takes its place; otherwise the learner closes it.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ChoosingAnAvatarLeadsBackToTheProfileUnlessAnotherPanelIsWanted(bool isReplaced)
    {
        ScenarioManager.Instance!.LeaveModule();
        App.Run(1);
        Hub.OpenPanel(PanelType.AvatarSelection);
        App.Run(1);
        // Closing leads back to the profile; a panel that was asked for must not be pushed aside
        // by that return.
        if (isReplaced)
            Hub.OpenPanel(PanelType.Settings);
        else
            Hub.CloseCurrentlyOpenPanel();
        App.Run(3);
        Assert.True(Hub.IsOpen(isReplaced ? PanelType.Settings : PanelType.UserProfile));
    }

    [Fact]
    public void WhoWouldLoseChangesByLeavingIsAskedFirst()
    {
        var profiles = GoToMenuAsRobin();
        // Without the internet the save below cannot reach the server, so the new outfit is a
        // change that signing out would lose.
        AppSettings.Features.Internet = false;
        profiles.UserProfile.CurrentOutfit = "suit";
        profiles.Save(syncToServer: true);
        PressSignOut();
        App.WaitFor("Sign out without saving?");
        App.Run(1);
        App.Press("Cancel");
        App.Run(1);
        // "Cancel" must leave the profile untouched, with the unsaved outfit still in it.
        Assert.Equal("suit", profiles.UserProfile.CurrentOutfit);
    }

    [Fact]
    public void WhoWouldLoseWhatMustStayOnThisComputerIsAskedFirst()
    {
        GoToMenuAsRobin().UserProfile.ModuleProgression.Set("unit", null, null, 30, isSkipped: false);
        // Without this permission the progress stays on the computer, so signing out has to warn
        // even though no save is under way.
        Keys.LearnerDataCollectionAllowed.Set(false);
        PressSignOut();
        App.WaitFor("What you have practised is only on this computer. If you sign out now, it is lost.");
    }

    [Fact]
    public void GuestsAreToldThatNothingStaysAndAskedBeforeTheyLoseIt()
    {
        ScenarioManager.Instance!.LeaveModule();
        App.Run(1);
        UserProfileManager.Instance!.CreateGuestUserProfile("guest", "Guest");
        // Gives the guest something to lose. The warning then has to come in three places: on
        // quitting, on the profile page and on signing out.
        UserProfileManager.Instance.UserProfile.ModuleProgression.Set("unit", null, null, 30, isSkipped: false);
        Hub.OpenPanel(PanelType.QuitApp);
        App.WaitFor("You are here without an account: what you have done is lost when you quit.");
        Hub.OpenPanel(PanelType.UserProfile);
        App.WaitFor("What you do here is lost when you sign out or quit. To keep it, enter a code from your teacher or coach first.");
        App.Run(1);
        App.Press("Sign out");
        App.WaitFor("You are here as a guest. If you sign out now, what you have practised is lost. To keep it, enter a code from your teacher or coach first.");
    }

    [Fact]
    public void WhereOthersPractiseTooNobodyIsPromisedThatAnythingStays()
    {
        ScenarioManager.Instance!.LeaveModule();
        App.Run(1);
        Hub.OpenPanel(PanelType.Settings);
        App.WaitFor("Stay signed in");
        App.Run(1);
        // Taken by position: the second dropdown of the page, set to its second choice. Another
        // dropdown placed before it would make this test change a different setting.
        App.World.Scenes.FindAll<Dropdown>()[1].Changed.Raise(1);
        App.WaitFor("What is practised here without an account is then deleted when Mirevo closes. That includes what is here already.");
        App.Run(1);
        App.Press("OK");
        App.Run(1);
        App.Press("Apply");
        App.Run(1);
        // Both panels are opened only after "Apply", as their words depend on the setting that is
        // then in force.
        Hub.OpenPanel(PanelType.QuitApp);
        App.WaitFor("You are here without an account: what you have done is lost when you quit.");
        Hub.OpenPanel(PanelType.UserProfile);
        App.WaitFor("What you do here is deleted again, as others use this computer, too. With a code from your teacher or coach it gets an account.");
    }

    [Fact]
    public void WhoClosesTheirProfileWhileTheySignOutIsSignedOut()
    {
        var profiles = GoToMenuAsRobin();
        // The server holds its answer back for a minute, so the save is still under way when the
        // learner signs out.
        _app.Backend.Faults.Add(new Fault { Path = "/users/robin/profile", DelayMilliseconds = 60_000 });
        profiles.Save(syncToServer: true);
        PressSignOut();
        // Closing the page must not call off the sign-out that it began: the question still comes,
        // and its "Sign out" is carried out.
        Hub.CloseCurrentlyOpenPanel();
        App.WaitFor("Sign out without saving?");
        App.Run(1);
        App.Press("Sign out");
        App.RunUntil(static () => UserProfileManager.Instance is { UserSignedIn: false });
    }

    [Fact]
    public void WhoseProgressReachesTheirAccountLaterIsToldSo()
    {
        GoToMenuAsRobin();
        // Twenty calls are answered with 503, so that the session is still waiting to be sent when
        // the learner signs out.
        _app.Backend.Faults.Add(new Fault { Path = "/sessions", Status = 503, Calls = 20 });
        App.World.Services.Get<MRXReporting>().SendLater(Session.ForLearner("unit", null, null));
        PressSignOut();
        App.WaitFor("Sign out already?");
    }

    [Fact]
    public void WhoSignsOutWhileTheirChangesAreUnderWayLosesNoneAndWaitsNotForEver()
    {
        var profiles = GoToMenuAsRobin();
        _app.Backend.Faults.Add(new Fault { Path = "/users/robin/profile", DelayMilliseconds = 60_000 });
        profiles.Save(syncToServer: true);
        // Does by hand what PressSignOut does, as the test needs the button itself to see when it
        // rests.
        Hub.OpenPanel(PanelType.UserProfile);
        App.Run(1);
        var button = App.FindButton("Sign out")!;
        button.Clicked.Raise();
        Assert.False(button.IsInteractable);
        App.WaitFor("Sign out without saving?");
        // Waiting has not signed anyone out: the profile is still robin's until the question is
        // answered, and "Cancel" frees the button for another try.
        Assert.Equal("robin", profiles.UserProfile.ID);
        App.Run(1);
        App.Press("Cancel");
        App.Run(1);
        Assert.True(button.IsInteractable);
    }

    /// <summary>
    /// Leaves the unit and turns the current profile into that of an enrolled learner directly,
    /// without a sign-in at the backend. The ID has to match the path "/users/robin/profile" of the
    /// faults.
    /// </summary>
    private UserProfileManager GoToMenuAsRobin()
    {
        ScenarioManager.Instance!.LeaveModule();
        App.Run(1);
        var profiles = UserProfileManager.Instance!;
        (profiles.UserProfile.Type, profiles.UserProfile.ID) = (UserProfile.UserType.Enrolled, "robin");
        return profiles;
    }

    /// <summary>On the page of the learner's profile.</summary>
    private void PressSignOut()
    {
        Hub.OpenPanel(PanelType.UserProfile);
        App.Run(1);
        App.Press("Sign out");
    }

    private void Escape()
    {
        // The world gets its input state only once; a second call finds the one that was added
        // before.
        var devices = App.World.Services.Find<InputState>() ?? App.World.Services.Add(new InputState(App.World));
        // The key goes down and up with a frame after each, so that the application sees a whole
        // press and the next Escape counts as a new one.
        foreach (bool isDown in new[] { true, false })
        {
            var key = new SDL_Event { type = (uint)(isDown ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP) };
            (key.key.key, key.key.down) = ((SDL_Keycode)Key.Escape, isDown);
            devices.Receive(key);
            App.RunFrame();
        }
        // Gives what the key has closed or opened a second to finish before the caller checks.
        App.Run(1);
    }

    /// <summary>
    /// Stands for a person in the scene and keeps the last state that it was told, so a test can
    /// see whether the flow is held.
    /// </summary>
    private sealed class Receiver : Component, IPausable
    {
        public bool IsHeld { get; private set; }

        public void OnSoftPauseStateChange(bool state) => IsHeld = state;
    }
}
