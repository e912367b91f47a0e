/*
 * Plays generic popups in a small step graph and checks how they are left, what they show and what
 * they remember. PopupStep links each port of the popup to a waiting step of the same name, so
 * CurrentStep tells which way the popup was left, and Return leads back into it. Texts set with
 * Say must come before Enter, which fills in only the missing ones and then runs the app for a
 * second. The first tests instead write a graph to disk and pass it to the content check.
 */
using Mirevo.Controls;
using Mirevo.Core.Content;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Input;
using Mirevo.Engine.Packs;
using Mirevo.Popups;
using Mirevo.Sessions.Steps;
using Mirevo.StartUp;
using Mirevo.StepGraph.Files;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI.Lists;
using SDL;

namespace Mirevo.App.Tests.Popups;

public sealed class GenericPopupTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each case, so each one starts with its own
    /// app, session and texts.
    /// </summary>
    private readonly PopupStep _step = new();

    public void Dispose() => _step.Dispose();

    /// <summary>
    /// The template's "later" button brings a port of that name through its exitRoute and needs a
    /// text like the others, which is why "topics/later" is in the set of known terms. The three
    /// topic ports lead back to the popup's reentry.
    /// </summary>
    [Fact]
    public void AnAuthorAddsAPopupWithThreeButtonsByData()
    {
        const string Graph = """
            {
              "name": "Test",
              "nodes": [
                { "id": "start", "kind": "StartNode" },
                {
                  "id": "ask", "kind": "GenericPopup",
                  "fields": {
                    "prefab": {
                      "template": "GenericPopup", "asCards": true, "countdown": 20, "voice": "Phrase",
                      "conditionalLocalisations": [{ "state": "HAT", "value": "red" }],
                      "buttons": [{ "id": "later", "exitRoute": "later" }]
                    },
                    "translationID": "topics", "images": ["units:first/picture.jpg"], "buttons": ["weather", "work", "family"]
                  }
                }
              ],
              "links": [
                ["start", "exit", "ask", "enter"],
                ["ask", "buttons 0", "ask", "reentry"],
                ["ask", "buttons 1", "ask", "reentry"],
                ["ask", "buttons 2", "ask", "reentry"],
                ["ask", "later", "ask", "enter"]
              ]
            }
            """;
        string path = Path.Combine(_step.App.Folder, "ask.json");
        File.WriteAllText(path, Graph);
        var report = new ContentReport(_step.App.Folder);
        GraphReader.Check(report, "ask.json", new HashSet<string> { "topics/weather", "topics/work", "topics/family", "topics/later" });
        Assert.Empty(report.Faults);
        // The entry point is the popup that the start node leads to, not the start node itself.
        Assert.IsType<GenericPopup>(GraphReader.Load(path).FindEntryPoint(""));
    }

    /// <summary>Authors are told of popups that the learner could never leave.</summary>
    [Theory]
    [InlineData("""{ "template": "GenericPopup" }""", "[]", null)]
    [InlineData("""{ "template": "GenericPopup", "closesOnClick": true }""", "[]", null)]
    [InlineData("""{ "template": "GenericPopup", "countdown": 3 }""", "[]", null)]
    [InlineData("""{ "template": "GenericPopup", "remembersButtons": true }""", "[\"tea\"]", "port \"exit\" leads nowhere")]
    [InlineData("""{ "template": "GenericPopup", "remembersButtons": true }""", "[\"tea\"]", "there is no text \"drinks/exit\"")]
    [InlineData("""{ "template": "GenericPopup", "remembersButtons": true, "showReentryIcon": true }""", "[\"tea\"]", null)]
    public void APopupThatNobodyCanLeaveIsFound(string look, string buttons, string? fault)
    {
        // The exit port is linked only for popups without buttons. The rows that expect a fault
        // leave it open, and so does the last row, where showReentryIcon is enough for the check
        // to pass.
        string exit = fault is null && buttons == "[]" ? ", [\"ask\", \"exit\", \"ask\", \"enter\"]" : "";
        // The button leads back to the popup. Once "tea" is used up and remembered, the exit is
        // the only way on, so it needs both a link and a text.
        string pressed = buttons == "[]" ? "" : ", [\"ask\", \"buttons 0\", \"ask\", \"reentry\"]";
        File.WriteAllText(Path.Combine(_step.App.Folder, "ask.json"), $$"""
            {
              "name": "Test",
              "nodes": [
                { "id": "start", "kind": "StartNode" },
                { "id": "ask", "kind": "GenericPopup", "fields": { "prefab": {{look}}, "translationID": "drinks", "buttons": {{buttons}} } }
              ],
              "links": [["start", "exit", "ask", "enter"]{{exit}}{{pressed}}]
            }
            """);
        var report = new ContentReport(_step.App.Folder);
        GraphReader.Check(report, "ask.json", new HashSet<string> { "drinks/tea" });
        // The two faulty rows describe the same graph, which has more than one fault, so each row
        // looks for its own among them.
        if (fault is null)
            Assert.Empty(report.Faults);
        else
            Assert.Contains(report.Faults, found => found.ToString().Contains(fault, StringComparison.Ordinal));
    }

    [Fact]
    public void ADoubleClickOnTheSecondButtonLeavesOnceThroughItsPort()
    {
        _step.Enter(new GenericPopup { Prefab = new GenericPopupTemplate(), Buttons = ["first", "second", "third"] });
        _step.Click("second");
        // No frame runs between the clicks, so the popup has to ignore the second one by itself.
        // Otherwise it could leave through "buttons 2". Ports count from zero, so the second
        // button is "buttons 1".
        _step.Click("third");
        _step.App.Run(2);
        Assert.Equal("buttons 1", _step.CurrentStep);
    }

    [Fact]
    public void AButtonKeepsItsNumberWhenOneBeforeItHasNoLabel()
    {
        // Has to come before Enter, which would otherwise give the button its id as a label.
        _step.Say("first", "");
        _step.Enter(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { RemembersButtons = true, AsCards = true },
            Buttons = ["first", "second", "third"],
        });
        _step.Click("second");
        _step.App.Run(2);
        // The port number is the place in Buttons, not among the labelled ones: "second" stays 1
        // although nothing readable stands before it.
        Assert.Equal("buttons 1", _step.CurrentStep);
        _step.Return();
        // RemembersButtons blocks the button that was used and leaves the other one open after the
        // return.
        Assert.Equal((false, true), (_step.Find("second").IsInteractable, _step.Find("third").IsInteractable));
    }

    [Fact]
    public void ButtonsThatDoNotFitSideBySideStandBelowEachOther()
    {
        string[] labels = ["Choose a selection", "All of the stories", "Go back to the menu"];
        foreach (string label in labels)
            _step.Say(label, label);
        _step.Enter(new GenericPopup { Prefab = new GenericPopupTemplate(), Buttons = [.. labels] });
        _step.App.Run(0.5);
        // The pattern with var always matches and only gives the label a name. One unit of slack
        // allows for rounding in the measured width.
        Assert.All(labels, label => Assert.True(_step.Find(label).Label is var text && text.ContentWidth <= text.Box.Size.X + 1));
    }

    /// <summary>
    /// With RemembersButtons, the exit button and its message appear once no other button is left.
    /// Each round first checks that the exit is still missing, then uses up one choice and comes
    /// back.
    /// </summary>
    [Fact]
    public void WhenEverythingWasChosenThereIsAWayOut()
    {
        _step.Say("exitMessage", "That was all");
        _step.Enter(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { RemembersButtons = true },
            Buttons = ["first", "second"],
        });
        foreach (string choice in (string[])["first", "second"])
        {
            Assert.DoesNotContain("exit", _step.Texts);
            _step.Click(choice);
            _step.App.Run(2);
            _step.Return();
        }
        Assert.Contains("That was all", _step.Texts);
        _step.Click("exit");
        _step.App.Run(1);
        Assert.Equal("exit", _step.CurrentStep);
    }

    /// <summary>Time ends only what also takes a click, and without buttons there is nothing else to do.</summary>
    [Theory]
    [InlineData(null, null, false, true, 1)]
    [InlineData(null, null, true, true, 1)]
    [InlineData(3f, null, false, false, 5)]
    [InlineData(null, 3f, false, false, 5)]
    [InlineData(null, 3f, true, false, 5)]
    public void APopupWithoutButtonsCanBeLeft(float? countdown, float? timeout, bool closesOnClick, bool click, float seconds)
    {
        // Countdown belongs to the template and TimeoutDuration to the node. Either one alone is
        // enough to end a popup without buttons.
        _step.Enter(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { Countdown = countdown, ClosesOnClick = closesOnClick },
            TimeoutDuration = timeout,
        });
        // Enter has already run one second, so about two have passed here and a limit of three
        // must not have ended the popup yet.
        _step.App.Run(1);
        Assert.Equal("popup", _step.CurrentStep);
        // This press is not aimed at any control. Without buttons it leads on whether or not
        // ClosesOnClick is set.
        if (click)
            MVInput.Current!.OverrideDownInput();
        _step.App.Run(seconds);
        Assert.Equal("exit", _step.CurrentStep);
    }

    [Fact]
    public void APopupThatOpensInAPauseCanBeLeftAfterIt()
    {
        PauseControl.SetHard(true);
        // Enter runs its second while the hard pause holds, so the popup gets no normal time to
        // open. The click after the pause must work all the same.
        _step.Enter(new GenericPopup { Prefab = new GenericPopupTemplate() });
        PauseControl.SetHard(false);
        MVInput.Current!.OverrideDownInput();
        _step.App.Run(1);
        Assert.Equal("exit", _step.CurrentStep);
    }

    /// <summary>
    /// ClickToContinue does not take over clicks on a button: "first" still leaves through its own
    /// port. A click elsewhere and the end of the time both take the exit.
    /// </summary>
    [Theory]
    [InlineData("first", "buttons 0")]
    [InlineData("", "exit")]
    [InlineData("wait", "exit")]
    public void AClickBesideTheButtonsCanLeadOnToo(string click, string port)
    {
        _step.Enter(new GenericPopup { Prefab = new GenericPopupTemplate(), Buttons = ["first", "second"], ClickToContinue = true, TimeoutDuration = 9 });
        if (click.Length == 0)
            MVInput.Current!.OverrideDownInput();
        else if (click != "wait")
            _step.Click(click);
        // Together with the second that Enter ran, nine more are enough to pass the timeout of
        // nine.
        _step.App.Run(click == "wait" ? 9 : 2);
        Assert.Equal(port, _step.CurrentStep);
    }

    /// <param name="buttons">Without any, a click anywhere goes on by itself.</param>
    [Theory]
    [InlineData]
    [InlineData("first")]
    public void WhoeverLeafsThroughALongTextStays(params string[] buttons)
    {
        // Forty lines are more than one page holds, so the popup shows its pagination.
        _step.Say("text", string.Join('\n', Enumerable.Range(1, 40)));
        _step.Enter(new GenericPopup { Prefab = new GenericPopupTemplate(), Buttons = [.. buttons], ClickToContinue = true });
        var user = UserInterface.Of(_step.App.World);
        var arrow = _step.Popup.Object.FindInChildren<Pagination>()!.Object.FindAllInChildren<Button>().Last(static one => one.AnswersToPresses);
        // FromCanvas of zero is the canvas origin seen from the arrow's box, so half the size
        // minus that is the arrow's middle on the canvas. Scale then turns it into pointer units.
        // A 40 by 40 box at (100, 200) sees the origin at (-100, -200), which gives (120, 220), or
        // (240, 440) at a scale of 2.
        PressAt((arrow.Box.Size / 2 - arrow.Box.FromCanvas(Vector2.Zero)) * user.Scale);
        Assert.Equal("popup", _step.CurrentStep);
        // The corner lies beside the arrow and the buttons, so this press counts as a click to go
        // on.
        PressAt(Vector2.Zero);
        Assert.Equal("exit", _step.CurrentStep);

        void PressAt(Vector2 place)
        {
            user.Pointer.MoveTo(place);
            MVInput.Current!.OverrideDownInput();
            _step.App.Run(2);
        }
    }

    /// <summary>The arrow that led to the last page has no use any more there.</summary>
    [Fact]
    public void WhoeverLeafsWithTheKeyboardGoesOnFromTheLastPage()
    {
        // Key events reach the app through this service, so it must be in the world before the
        // first key is sent.
        var devices = _step.App.World.Services.Add(new InputState(_step.App.World));
        _step.Say("text", string.Join('\n', Enumerable.Range(1, 40)));
        _step.Enter(new GenericPopup { Prefab = new GenericPopupTemplate() });
        // Tab puts the focus on a control, which the Return key then presses.
        Press(SDL_Keycode.SDLK_TAB);
        int leafed = 0;
        // The limit of 20 ends the loop if the popup never closes. The count includes the press
        // that leaves, so more than one means that at least one press turned a page.
        for (; _step.CurrentStep == "popup" && leafed < 20; leafed++)
            Press(SDL_Keycode.SDLK_RETURN);
        Assert.Equal("exit", _step.CurrentStep);
        Assert.True(leafed > 1);

        void Press(SDL_Keycode key)
        {
            // A press is a key down and a key up, each followed by a second of running, so that
            // the app sees them apart.
            foreach (bool isDown in new[] { true, false })
            {
                // SDL_Event is a union in which the type comes first in each variant, so filling
                // in the key fields afterwards leaves it intact.
                var sent = new SDL_Event { type = (uint)(isDown ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP) };
                (sent.key.key, sent.key.down) = (key, isDown);
                devices.Receive(sent);
                _step.App.Run(1);
            }
        }
    }

    [Fact]
    public void ASoftPauseHoldsTheCountdown()
    {
        _step.Enter(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { Countdown = 30 },
            TimeoutDuration = 5,
            ClickToContinue = true,
        });
        // One of five seconds has passed, which leaves 4. The node's timeout therefore goes before
        // the template's countdown of 30.
        Assert.Contains("4", _step.Texts);
        SomePanel.Open();
        _step.App.Run(10);
        // Ten seconds under the open panel would have used up the time twice over, yet the number
        // has not moved.
        Assert.Contains("4", _step.Texts);
        Assert.Equal("popup", _step.CurrentStep);
        SomePanel.Close();
        _step.App.Run(6);
        Assert.Equal("exit", _step.CurrentStep);
    }

    /// <summary>
    /// The first pick may be either button, but the second round has only the other one left. Both
    /// ports must therefore come up whatever chance decides, and sorting them makes the order
    /// irrelevant.
    /// </summary>
    [Fact]
    public void ChancePicksOnlyWhatCanStillBeChosen()
    {
        _step.Enter(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { RemembersButtons = true, HasRandomButton = true, HidesOtherButtons = true },
            Buttons = ["first", "second"],
        });
        var seen = new List<string?>();
        for (int i = 0; i < 2; i++)
        {
            _step.Click("random");
            // A second press in the same frame must neither pick again nor leave twice.
            _step.Click("random");
            _step.App.Run(3);
            seen.Add(_step.CurrentStep);
            _step.Return();
        }
        Assert.Equal(["buttons 0", "buttons 1"], seen.Order());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatWasChosenIsMarkedAlsoIfChanceChoseIt(bool byChance)
    {
        _step.Enter(new GenericPopup { Prefab = new GenericPopupTemplate { HasRandomButton = true }, Buttons = ["first", "second"] });
        var buttons = _step.App.World.Scenes.Find<GPButtonSpawner>()!.SpawnedButtons;
        _step.Click(byChance ? "random" : "first");
        // Exactly one button may be marked, and it is looked up among the spawned ones right after
        // the click, before any further frame. The mark is the card style although the template
        // does not ask for cards.
        var chosen = Assert.Single(buttons, static button => button.Button.IsChosen);
        Assert.Equal(ControlStyle.CardChosen, chosen.Button.ChosenStyle);
    }

    [Fact]
    public void TextsComeFromTheirTermsAndTheSession()
    {
        _step.Session.SetState("name", "Anna");
        _step.Session.SetState("HAT", "red");
        _step.Say("title", "Hello {{name}}");
        _step.Say("text", "You wear a HAT and GLOVES");
        _step.Say("HAT", "red hat");
        _step.Say("GLOVES", "gloves");
        _step.Say("other/title", "Good morning");
        _step.Say("hint", "Look into the mirror");
        // A conditional entry replaces its state's name inside a text. HAT is "red" in the session
        // and becomes "red hat", while GLOVES has no state and becomes nothing, which leaves the
        // trailing space in the expected text.
        var template = new GenericPopupTemplate
        {
            MoreTexts = ["hint"],
            ConditionalLocalisations = [new() { State = "HAT", Value = "red" }, new() { State = "GLOVES", Value = "red" }],
        };
        _step.Enter(new GenericPopup { Prefab = template, Buttons = ["ok"] });
        // Superset asks that the expected texts be among those shown, so the button's label may be
        // there too.
        Assert.Superset(
            new HashSet<string> { "Hello Anna", "You wear a red hat and ", "Look into the mirror" }, _step.Texts.ToHashSet());

        // The entry moves only the title to another term: "title:popup/other" reads
        // "popup/other/title".
        _step.Enter(new GenericPopup
        {
            Prefab = template,
            Buttons = ["ok"],
            SpecificTranslationID = ["title:popup/other"],
        });
        Assert.Contains("Good morning", _step.Texts);
    }

    [Theory]
    [InlineData("Message")]
    [InlineData("Notification")]
    public void OtherPanelsKnowTheSession(string template)
    {
        _step.Session.SetState("name", "Anna");
        _step.Say("text", "Hello {{name}}");
        // Play is used because these are not popup nodes. The template names its term itself, and
        // Enter's default texts are not needed.
        _step.Play(new GenericStepNode
        {
            Prefab = template == "Message" ? new MessageTemplate { Term = "popup" } : new NotificationTemplate { Term = "popup" },
        });
        Assert.Contains("Hello Anna", _step.Texts);
    }

    [Fact]
    public void PicturesThatCannotBeLoadedTakeNoRoom()
    {
        _step.App.World.Services.Get<ContentPacks>().Mount("units", ContentFolder.PathOf("units"));
        _step.Enter(new GenericPopup
        {
            Prefab = new GenericPopupTemplate(),
            Buttons = ["ok"],
            Images = [new("units", "first-minute/picture.jpg"), new("units", "nothing.jpg")],
        });
        // The second picture cannot be loaded. The one that is found must have its image and be
        // wider than 300, which it would not be if an empty place were kept beside it.
        _step.App.RunUntil(() => _step.Popup.Object.FindInChildren<Picture>() is { Image: not null, Box.Size.X: > 300 });
    }

    [Fact]
    public void ButtonsOfTheTemplateChangeTheSessionOrLeadElsewhere()
    {
        // A button with ChangesState keeps the popup open and switches the value between First and
        // Second, starting with First while the state is unset. ExitRoute adds a port of its own,
        // which PopupStep links like the others.
        _step.Enter(new GenericPopup
        {
            Prefab = new GenericPopupTemplate
            {
                Buttons =
                [
                    new() { ID = "random", ChangesState = new() { Key = "sound", First = "on", Second = "off" } },
                    new() { ID = "confirm", ExitRoute = "browse" },
                ],
            },
        });
        var values = new List<string?>();
        for (int i = 0; i < 3; i++)
        {
            _step.Click("random");
            values.Add(_step.Session.GetState("sound"));
        }
        Assert.Equal(["on", "off", "on"], values);
        _step.Click("confirm");
        _step.App.Run(1);
        Assert.Equal("browse", _step.CurrentStep);
    }
}
