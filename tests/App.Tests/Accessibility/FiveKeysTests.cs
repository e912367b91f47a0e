/*
 * Drives keyboard navigation and the screen reader on a bare panel. Start puts an InputState, a
 * Canvas, a UINavigator and a ScreenReaderManager into the world, Press feeds key events to that
 * state, and Heard tells which clip the reader is playing. A test of the reader first calls
 * Record, so that the texts it expects have clips, then switches the reader on and runs frames
 * until a text is heard. _input and _panel belong to the run in which Start made them, so a test
 * that restarts the application has to call Start again.
 */
using Mirevo.Accessibility;
using Mirevo.Activities.Observing.Screens;
using Mirevo.Activities.VoiceTutorial;
using Mirevo.Core.Content;
using Mirevo.Dialogs.Conversations;
using Mirevo.Dialogs.Phone;
using Mirevo.Documents;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Animation;
using Mirevo.Engine.UI.Editing;
using Mirevo.Sessions.Units;
using Mirevo.UI;
using Mirevo.UI.Lists;
using Mirevo.UI.Recording;
using SDL;
using static Mirevo.Accessibility.KeyboardControls;

namespace Mirevo.App.Tests.Accessibility;

/// <summary>The five keys and the screen reader, with recordings for the texts of a small panel.</summary>
public sealed class FiveKeysTests : IDisposable
{
    private readonly TestApp _app = new();
    private InputState _input;
    private Canvas _panel = null!;

    public FiveKeysTests()
    {
        _input = Start();
        Keys.KeyboardNavigation.Set(true);
    }

    /// <summary>
    /// Looked up through _app.World at each use, so that it is still the right one after a restart.
    /// </summary>
    private Engine.UI.Events.Selection Selection => UserInterface.Of(_app.World).Selection;

    private static string? Heard => ReadAloud.Heard;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AnotherKeyForNextIsThereAfterARestartAndTheOtherFourAreAsBefore()
    {
        var keys = KeyboardControls.Find(_app.World)!;
        Assert.False(keys.Rebind(KeyboardActions.Next, Key.Digit1)); // Chooses an answer.
        Assert.True(keys.Rebind(KeyboardActions.Next, Key.A));
        keys.Save();
        _app.Restart();
        // _input and _panel still point at the objects from before the restart, so Start replaces
        // them. The persistent settings are read before Load, which takes the saved keys from
        // them.
        _input = Start();
        ConfigManager.LoadPersistent();
        KeyboardControls.Find(_app.World)!.Load();
        Keys.KeyboardNavigation.Set(true);
        // Enum.GetValues gives the actions in the order of their values, and the expected list
        // relies on it. Next comes first and is the only one rebound; without that it would be
        // "tab".
        Assert.Equal(["a", "escape", "enter", "p", "r"], Enum.GetValues<KeyboardActions>().Select(KeyboardControls.Find(_app.World)!.KeyOf));
        _panel.AddButton("Apply", static () => { });
        _app.RunFrame();
        Press(Key.A);
        Assert.Equal("Apply", Selection.Selected?.Get<Button>().Word);
    }

    [Fact]
    public void OnASharedComputerTheNextLearnerHasTheUsualKeys()
    {
        Keys.UsageMode.Set("shared1");
        AppSettings.IsSignedIn = true;
        var keys = KeyboardControls.Find(_app.World)!;
        keys.Rebind(KeyboardActions.Next, Key.A);
        keys.Save();
        // Save has already stored the A for Next, so ending the stay has to undo a stored key and
        // not just one in memory.
        Stay.OfLearner.End();
        Keys.KeyboardNavigation.Set(true);
        Assert.Equal("tab", keys.KeyOf(KeyboardActions.Next));
    }

    [Fact]
    public void WhatIsTypedIntoATextDoesNothingElse()
    {
        // With Next on a letter, one key is both a command and text. The first A selects the
        // field; the second finds it selected and must leave the selection alone, as must R and P,
        // which belong to other actions. Tab still leads out, although Next is no longer on it.
        KeyboardControls.Find(_app.World)!.Rebind(KeyboardActions.Next, Key.A);
        var field = _panel.AddChild<TextField>();
        _panel.AddButton("Apply", static () => { });
        _app.RunFrame();
        Press(Key.A);
        Assert.Same(field.Object, Selection.Selected);
        Press(Key.A, Key.R, Key.P);
        Assert.Same(field.Object, Selection.Selected);
        Press(Key.Tab);
        Assert.NotSame(field.Object, Selection.Selected);
    }

    [Fact]
    public void WhoSilencesTheReaderWhileTypingGoesOnTyping()
    {
        Record("Apply");
        Keys.ScreenReader.Set(true);
        var field = _panel.AddChild<TextField>();
        _app.RunFrame();
        Press(Key.Tab);
        ScreenReaderManager.Instance!.Read(["Apply"]);
        _app.RunUntil(() => Heard == "Apply");
        // Two presses of escape do different things: this one silences the reader and leaves the
        // field selected, the later one takes the selection away.
        Press(Key.Escape);
        Assert.Null(Heard);
        Assert.Same(field.Object, Selection.Selected);
        // Silence alone does not show that the reader is done: IsReading can hold while nothing is
        // playing. The second escape waits for its end, so that it is meant for the field.
        _app.RunUntil(() => !ScreenReaderManager.Instance.IsReading);
        Press(Key.Escape);
        Assert.Null(Selection.Selected);
    }

    [Fact]
    public void NobodyHearsAPassword()
    {
        Record("Apply", "Filled in");
        Keys.ScreenReader.Set(true);
        // The value has to be a text with a recording. One without a clip would stay silent even
        // if the reader tried to say it, and the test would prove nothing.
        var field = _panel.AddChild<TextField>();
        (field.Kind, field.Value) = (TextKind.Password, "Apply"); // A word that the reader can say.
        _app.RunFrame();
        Press(Key.Tab);
        // "Filled in" is said in place of the value. Waiting for it makes sure that the field has
        // been read before the absence of the password is checked.
        Assert.DoesNotContain("Apply", Listen(until: "Filled in"));
    }

    [Fact]
    public void WhatTheKeyboardWasOnIsNotReadOverPeople()
    {
        Record("Apply");
        Keys.ScreenReader.Set(true);
        var button = _panel.AddButton("Apply", static () => { });
        _app.RunFrame();
        Press(Key.Tab);
        _app.RunUntil(() => Heard == "Apply");
        // Hiding the button does not cut off its text: "Apply" is still heard a frame later. It
        // takes a voice in the room, from Speak, to end it.
        button.Object.ActiveSelf = false;
        _app.RunFrame();
        Assert.Equal("Apply", Heard);
        Speak();
        Assert.Null(Heard);
    }

    [Fact]
    public void AKeyPressesAButtonOnce()
    {
        int presses = 0;
        _panel.AddButton("Apply", () => presses++);
        _app.RunFrame();
        // Enter arrives as a down and an up event with a frame after each, so a button that
        // reacted to both would count 2.
        Press(Key.Tab, Key.Enter);
        Assert.Equal(1, presses);
    }

    [Fact]
    public void ReadingAloudStopsForWhatIsAskedForAndEndsWithCancel()
    {
        Record("Apply", "Close", "Button");
        Keys.ScreenReader.Set(true);
        _panel.AddButton("Apply", static () => { });
        _panel.AddButton("Close", static () => { });
        _app.RunFrame();
        Press(Key.Tab);
        _app.RunUntil(() => Heard == "Apply");
        // The clip of "Apply" lasts a second and need not be over when these four frames have run,
        // so it must have been broken off for "Close".
        Press(Key.Tab, Key.R);
        Assert.NotEqual("Apply", Heard);
        _app.RunUntil(() => Heard == "Close");

        Press(Key.Tab, Key.Escape); // While the recording is being read from the disk.
        Assert.Null(Selection.Selected);
        // The sleep lets real time pass, in which loading from the disk can finish. A clip that
        // was started in spite of the cancel would be heard in one of these frames.
        for (int i = 0; i < 50; i++)
        {
            Thread.Sleep(1);
            _app.RunFrame();
            Assert.Null(Heard);
        }
    }

    [Fact]
    public void APageIsReadWhenTheLearnerTurnsToItAndWhyNobodyHearsThem()
    {
        Record("Apply", "Close");
        Keys.ScreenReader.Set(true);
        var pages = _panel.AddChild<Box>("Pages");
        pages.AddChild<Box>().AddText("Apply");
        var last = pages.AddColumn();
        last.AddText("Close");
        last.AddButton("Apply", static () => { });
        var arrows = _panel.AddChild<Pagination>();
        // The holder is given, with both pages already in it, before Setup is called.
        arrows.PageHolder = pages.Object;
        arrows.Setup();
        _app.RunFrame();
        // The last button under the arrows is the one that leads forward. With two pages, one
        // Enter reaches the last page.
        Selection.Select(arrows.Object.FindAllInChildren<Button>()[^1].Object);
        Press(Key.Enter);
        _app.RunUntil(() => Heard == "Close");
        _app.Run(1);
        Press(Key.Tab); // The arrow leads no further.
        Assert.Equal("Apply", Selection.Selected?.Find<Button>()?.Word);
        EventsManager.Broadcast(new NotHeardEvent("Apply"));
        _app.RunUntil(() => Heard == "Apply");
    }

    [Fact]
    public void WhoHearsADialogKnowsWhatCanBeChosenAndTabLeadsThere()
    {
        Record("Accessibility", "You can choose:", "Apply", "Close");
        Keys.ScreenReader.Set(true);
        var dialog = _panel.AddDialog<DialogUI>("Question");
        dialog.AddText("Accessibility");
        dialog.AddButton("Apply", static () => { });
        dialog.AddButton("Close", static () => { });
        dialog.Show();
        // Waits for the texts one after the other, so their order counts: what the dialog says,
        // the phrase that announces the choices, then the buttons.
        foreach (string text in new[] { "Accessibility", "You can choose:", "Apply", "Close" })
            _app.RunUntil(() => Heard == text, text);
        Press(Key.Tab);
        Assert.Equal("Apply", Selection.Selected?.Find<Button>()?.Word);
    }

    [Fact]
    public void WhatIsSelectedAsADialogOpensIsOnlyHeardWithIt()
    {
        Record("Accessibility", "You can choose:", "Apply");
        Keys.ScreenReader.Set(true);
        var dialog = _panel.AddDialog<DialogUI>("Question");
        dialog.AddText("Accessibility");
        var button = dialog.AddButton("Apply", static () => { });
        Press(Key.Tab);
        dialog.Show();
        Selection.Select(button.Object);
        // Tab before Show and Select after it could each set off a reading of the button alone.
        // "Apply" would then be heard first, and Listen would return at once with just that one
        // text instead of three.
        Assert.Equal(["Accessibility", "You can choose:", "Apply"], Listen(until: "Apply"));
    }

    [Fact]
    public void WhoSwitchesTheReaderOnHearsWhereTheyAre()
    {
        Record("Accessibility", "You can choose:", "Apply", "Close");
        var page = _panel.AddDialog<DialogUI>("Page");
        page.AddText("Accessibility");
        page.AddButton("Apply", static () => { });
        page.Show();
        var settings = _panel.AddDialog<DialogUI>("Settings");
        settings.AddButton("Close", static () => { });
        settings.Show();
        _app.Run(1);
        // Both dialogs were shown while the reader was off, so nothing has been read of either up
        // to here.
        Assert.False(ScreenReaderManager.Instance!.IsReading);
        Keys.ScreenReader.Set(true);
        // Leaves the page in front. It was shown long before the reader was switched on, and still
        // has to be read from its text to its button.
        settings.Hide();
        Assert.Contains("Accessibility", Listen(until: "Apply"));
    }

    [Fact]
    public void RemindersAreReadToTheLastLine()
    {
        // The last line is the one that Listen waits for, and comparing with the full array also
        // catches a line that is skipped or out of place.
        string[] lines = ["Accessibility", "You can choose:", "Apply", "Close", "Speak", "Button"];
        Record(lines);
        Keys.ScreenReader.Set(true);
        var reminders = _panel.AddChild<ReminderPanelUI>();
        reminders.Populate(lines);
        reminders.Show();
        ScreenReaderManager.Instance!.Announce(reminders.Object);
        Assert.Equal(lines, Listen(until: "Button"));
    }

    [Fact]
    public void WhatTheLearnerSaidIsReadWhenItsMomentComesAgain()
    {
        Record("Apply");
        Keys.ScreenReader.Set(true);
        var banner = _panel.AddChild<ReplayBanner>();
        banner.Show();
        // Showing and rewinding happen well before the response is given, so "Apply" is heard
        // because of ShowResponse and not as part of the banner's opening.
        banner.Rewind();
        _app.Run(1);
        banner.ShowResponse("Apply");
        _app.RunUntil(() => Heard == "Apply");
    }

    [Fact]
    public void MessagesOnAPhoneAreReadAsTheyCome()
    {
        Record("Apply", "Close", "You can choose:", "Send");
        Keys.ScreenReader.Set(true);
        var chat = _panel.AddChild<PhonePopupMessages>();
        // One message is received and one is to be sent. Both texts are read first, and "Send"
        // follows as the thing to choose.
        chat.StartRoutine(chat.StartConversation([new MessageFlow("Apply", MessageType.Receive, ""), new MessageFlow("Close", MessageType.Send, "")]));
        Assert.Equal(["Apply", "Close", "You can choose:", "Send"], Listen(until: "Send"));
    }

    [Fact]
    public void APageOfDocumentsIsReadOnceTheyAreThere()
    {
        Record("Accessibility", "You can choose:", "Apply");
        Keys.ScreenReader.Set(true);
        var page = _panel.AddChild<DocumentPage>();
        page.Show();
        // Set before a frame has run, so the page is never seen as ready while it is empty. Its
        // heading and button are added after loading has ended.
        page.IsLoading = true;
        _app.Run(1);
        page.IsLoading = false;
        page.Begin("Accessibility", "");
        page.Content.AddButton("Apply", static () => { });
        // SkipWhile drops what was heard before the heading, such as anything said during the
        // wait; from the heading on, the order must match exactly.
        Assert.Equal(["Accessibility", "You can choose:", "Apply"], Listen(until: "Apply").SkipWhile(static text => text != "Accessibility"));
    }

    [Fact]
    public void CardsThatRestAreNamedWhenTheirPageIsTurnedTo()
    {
        Record("Apply", "Close");
        Keys.ScreenReader.Set(true);
        var pages = _panel.AddChild<Box>("Pages");
        pages.AddChild<Box>().AddText("Apply");
        // This button cannot be pressed, yet turning to its page has to name it.
        pages.AddChild<Box>().AddButton("Close", static () => { }).IsInteractable = false;
        var arrows = _panel.AddChild<Pagination>();
        arrows.PageHolder = pages.Object;
        arrows.Setup();
        _app.RunFrame();
        Selection.Select(arrows.Object.FindAllInChildren<Button>()[^1].Object);
        Press(Key.Enter);
        _app.RunUntil(() => Heard == "Close");
    }

    [Fact]
    public void TabLeadsToTheFirstAnswerAlsoWhereTheQuestionStandsBehindIt()
    {
        Record("Accessibility", "You can choose:", "Apply");
        Keys.ScreenReader.Set(true);
        var dialog = _panel.AddDialog<DialogUI>("Question");
        // The button is added before the text, the reverse of the other dialogs, and "Close" lies
        // outside the dialog. The keyboard must neither start behind the question nor leave the
        // dialog for "Close".
        dialog.AddButton("Apply", static () => { });
        dialog.AddText("Accessibility");
        _panel.AddButton("Close", static () => { });
        dialog.Show();
        _app.RunUntil(() => Heard == "Apply");
        Press(Key.Tab);
        Assert.Equal("Apply", Selection.Selected?.Find<Button>()?.Word);
    }

    [Fact]
    public void MarksAndBarsOfASlideAreReadAndWhatIsStillHiddenIsNot()
    {
        var closeUp = _panel.AddDialog<DialogUI>("Close-up");
        closeUp.Show();
        // The empty state gets no trigger, so its row stays hidden and "Is " is missing from the
        // expected texts. The other three are shown; a guessed row is preceded by "Noticed:" and a
        // missed one by "Missed:", while a visible one has no such word.
        foreach (string state in new[] { "", "visible", ObservationRow.Guessed, ObservationRow.Missed })
        {
            var row = closeUp.AddChild<ObservationRow>();
            row.Show("id", $"Is {state}", isVisible: false);
            if (state.Length > 0)
                row.Object.Get<StateAnimator>().SetTrigger(state);
        }
        // A share of 0.755 is read as "Value 75 percent", without its fraction.
        closeUp.AddChild<ProgressBar>().Share = 0.755f;
        var later = closeUp.AddColumn();
        later.AddText("Comes later");
        // The column stays active; an opacity of 0 on its group is enough to keep its text out of
        // both lists.
        later.Object.Add<Group>().Opacity = 0;
        // Gives the triggered rows time to reach their state before the texts are collected.
        _app.Run(0.5);
        string[] seen = ["Is visible", "Noticed:", "Is guessed", "Missed:", "Is missed", "Value 75 percent"];
        Assert.Equal(seen, UIElement.OpeningOf(closeUp.Object));
        Assert.Equal(seen, UIElement.TextsOn(closeUp.Object));
    }

    [Fact]
    public void WhoseTurnItIsIsSaidBeforeWhatEnterPresses()
    {
        Record("Apply", "Close", "Button");
        Keys.ScreenReader.Set(true);
        int presses = 0;
        // The button is selected before Explain is called, yet the explanation must come first.
        // The loop below waits for "Apply", then for the name "Close" and the kind "Button".
        Selection.Select(_panel.AddButton("Close", () => presses++).Object);
        ScreenReaderManager.Instance!.Explain("Apply");
        foreach (string text in new[] { "Apply", "Close", "Button" })
            _app.RunUntil(() => Heard == text, text);
        Press(Key.Enter);
        Assert.Equal(1, presses);
    }

    /// <param name="speaks">Somebody in the room goes on as soon as the dialog has closed.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ThatAWindowHasClosedIsNotSaidOverPeople(bool speaks)
    {
        Record("The window is closed.", "Apply");
        Keys.ScreenReader.Set(true);
        // The moment under test lies between the search for the recording and its first sound. If
        // the sentence is already playing when RunUntil returns, that moment has passed, so
        // another dialog is opened and closed, up to 20 tries in all.
        for (int tries = 0; tries == 0 || (tries < 20 && Heard == "The window is closed."); tries++) // Sometimes it is found at once.
        {
            var dialog = _panel.AddDialog<DialogUI>("Question");
            dialog.AddButton("Apply", static () => { });
            dialog.Show();
            _app.RunUntil(() => Heard == "Apply");
            dialog.Hide();
            _app.RunUntil(() => ScreenReaderManager.Instance!.IsReading); // It looks for the recording.
        }
        if (speaks)
            Speak();
        bool isSaid = false;
        // Real time passes here as well, so that the search for the recording can end while frames
        // go on.
        for (int i = 0; i < 100; i++)
        {
            Thread.Sleep(1);
            _app.RunFrame();
            isSaid |= Heard == "The window is closed.";
        }
        // The two must be opposites: with nobody speaking the sentence is heard in at least one of
        // the 100 frames, with somebody speaking in none.
        Assert.NotEqual(speaks, isSaid);
    }

    [Fact]
    public void ThatAWindowHasClosedIsBrokenOffWhenSomebodySpeaks()
    {
        Record("The window is closed.", "Apply");
        Keys.ScreenReader.Set(true);
        var dialog = _panel.AddDialog<DialogUI>("Question");
        dialog.AddButton("Apply", static () => { });
        dialog.Show();
        _app.RunUntil(() => Heard == "Apply");
        dialog.Hide();
        // Waits until the sentence is playing, so that Speak has to cut it off; the theory above
        // is about keeping it from starting.
        _app.RunUntil(() => Heard == "The window is closed.");
        Speak();
        Assert.Null(Heard);
    }

    [Fact]
    public void AnOnlyPageIsReadWithoutItsNumber()
    {
        Record("Accessibility", "Close", "You can choose:", "Apply");
        Keys.ScreenReader.Set(true);
        var dialog = _panel.AddDialog<DialogUI>("List");
        dialog.AddText("Accessibility");
        var pages = dialog.AddChild<Box>("Pages");
        // A single page under the holder: its text comes straight after the dialog's own, and the
        // choices follow.
        pages.AddChild<Box>().AddText("Close");
        var arrows = dialog.AddChild<Pagination>();
        arrows.PageHolder = pages.Object;
        arrows.Setup();
        dialog.AddButton("Apply", static () => { });
        dialog.Show();
        Assert.Equal(["Accessibility", "Close", "You can choose:", "Apply"], Listen(until: "Apply"));
    }

    [Fact]
    public void WhatTheVoiceCheckShowsAfterItsWaitIsReadToo()
    {
        Record("Speak");
        Keys.ScreenReader.Set(true);
        var check = VoiceTutorialUI.AddTo(_panel.Box);
        check.Show();
        _app.Run(1);
        // The instructions come from a coroutine, long after Show, so "Speak" is not part of what
        // was read when the panel opened.
        check.StartRoutine(check.ShowInstructionsCR("Good morning"));
        _app.RunUntil(() => Heard == "Speak");
        // No frame runs between this call and the assertion, so ShowListening itself has to
        // silence the reader.
        check.ShowListening();
        Assert.Null(Heard);
    }

    [Fact]
    public void OnesPlaceIsOnlyLeftWhenThereIsNothingNearerToTakeAway()
    {
        KeyboardControls.Find(_app.World)!.Rebind(KeyboardActions.Cancel, Key.Q);
        var page = _panel.Object.Add<Page>();
        _panel.AddButton("Apply", static () => { });
        _app.RunFrame();
        // The first Q has a selection to take away, so Page counts nothing. The next one finds
        // none, and that is when the place is left.
        Press(Key.Tab, Key.Q);
        Assert.Null(Selection.Selected);
        Assert.Equal(0, page.TimesLeft);
        Press(Key.Q);
        Assert.Equal(1, page.TimesLeft);
    }

    /// <summary>Somebody in the room begins a long sentence.</summary>
    private void Speak()
    {
        // 80000 samples at 8000 a second make ten seconds, long enough to outlast the frames in
        // which the tests listen. The clip is silent: what counts is a playing source in the group
        // of voices. The frame afterwards lets the reader notice it.
        new SceneObject("Walter").Add(new AudioSource { Group = MixerGroup.Voices, Clip = AudioClip.Silent("words", 80000, 1, 8000) }).Play();
        _app.RunFrame();
    }

    /// <summary>All that is heard up to this text.</summary>
    private List<string> Listen(string until)
    {
        var heard = new List<string>();
        _app.RunUntil(() =>
        {
            // The condition is checked again and again while one clip plays, so a text is added
            // only when it differs from the last. Hearing Apply, Apply, Close gives two entries; a
            // text repeated directly after itself is counted once.
            if (Heard is { } text && heard.LastOrDefault() != text)
                heard.Add(text);
            return Heard == until;
        });
        return heard;
    }

    /// <summary>The managers and a panel of their own, without menus and steps.</summary>
    private InputState Start()
    {
        var input = _app.World.Services.Add(new InputState(_app.World));
        _panel = new SceneObject("Screen").Add<Canvas>();
        _panel.Object.Add<Column>();
        var item = new SceneObject("Accessibility");
        item.Add<UINavigator>();
        // AppBank is set from the beginning because Record takes the name of its folder from it.
        item.Add(new ScreenReaderManager { AppBank = ContentFile.Read<ScreenReaderBank>("reader/mirevo.json") });
        _app.RunFrame();
        return input;
    }

    private void Record(params string[] texts) => ReadAloud.Record(_app, texts);

    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            // A frame follows each event, so a key is down for one frame and up in the next before
            // another key begins. Tab and Enter together take four frames.
            foreach (bool isDown in new[] { true, false })
            {
                var sent = new SDL_Event { type = (uint)(isDown ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP) };
                (sent.key.key, sent.key.down) = ((SDL_Keycode)key, isDown);
                _input.Receive(sent);
                _app.RunFrame();
            }
        }
    }

    private sealed class Page : Component
    {
        public int TimesLeft { get; private set; }

        /// <summary>
        /// Adds one for each frame in which LeavesFront holds. A press that held for two frames
        /// would therefore show up as 2.
        /// </summary>
        protected override void Update() => TimesLeft += UINavigator.LeavesFront(World) ? 1 : 0;
    }
}
