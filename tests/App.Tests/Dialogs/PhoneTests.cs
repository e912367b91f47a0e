/*
 * Checks the phone popup: timed messages, messages the learner sends, scripted chats, video calls,
 * and advice that arrives as a message. Most tests go through Play, which puts the popup into a
 * small graph whose two buttons lead to waiting steps named "office" and "home". The tests then
 * wait for visible texts, press buttons, and look at which step the sequencer has reached. The
 * advice test plays a conversation step instead. The texts all depend on the terms loaded in the
 * constructor.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.Controls;
using Mirevo.Dialogs.Conversations;
using Mirevo.Dialogs.Phone;
using Mirevo.Engine.Drawing;
using Mirevo.Sessions.Scripts;

namespace Mirevo.App.Tests.Dialogs;

public sealed class PhoneTests : IDisposable
{
    private readonly DialogApp _app = new();

    public PhoneTests()
    {
        // Keys are built from ids. A message "late" reads "late/text", button "go" of the popup
        // "phone" reads "phone/go", and the first option of part "one" in conversation "talk"
        // reads "talk/one/option1". Renaming an id in a test means renaming its key here.
        var texts = new TermSource("test");
        texts.Add("en",
        [
            new("late/text", "I am late"), new("why/text", "Why?"), new("snow/text", "Snow"),
            new("phone/stay", "Stay"), new("phone/go", "Go home"), new("phone/button/send", "Tell her"),
            new("talk/one/option1", "Hello"), new("talk/one/1/text", "Not so loud"), new("talk/one/1/name", "Mei"),
        ]);
        Localisation.LoadLocalisationFromScenario(texts);
    }

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AMessageWithTypingComesAfterSevenSeconds(bool pauses)
    {
        Show(new NodeMessage { MessageiLocID = "late", Delay = 2 });
        _app.App.WaitFor("Typing…");
        if (pauses)
        {
            PauseControl.SetHard(true);
            _app.App.Run(5);
            PauseControl.SetHard(false);
        }
        // The start is worked out only after the pause, so the five paused seconds don't count.
        // Typing begins at 4 and the message is due at 7, so three full seconds must still lie
        // ahead, with or without a pause.
        double start = _app.App.World.Clock.Time - 4; // Typing begins after the delay and two more seconds.
        _app.App.WaitFor("I am late");
        Assert.Equal(7, _app.App.World.Clock.Time - start, 0.1);
        Assert.Null(_app.App.Find("Typing…"));
    }

    [Fact]
    public void TheLearnerSendsTheirMessageAndChoosesHowToGoOn()
    {
        Show(new NodeMessage { MessageiLocID = "why", IsUserMessage = true }, new NodeMessage { MessageiLocID = "snow", ShowTypingMessage = false });
        _app.App.WaitFor("Send");
        // The second message has no delay and no typing sign, yet it must hold back until the
        // learner has sent the first.
        Assert.Null(_app.App.Find("Snow"));
        _app.App.Press("Send");
        _app.App.WaitFor("Snow");
        _app.App.WaitFor("Go home");
        _app.App.Run(1);
        _app.App.Press("Go home");
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
        // "Go home" is the second button, so it leaves through "buttons 1" and ends at the step
        // named "home".
        Assert.Equal("home", _app.Sequencer.CurrentStep!.Name);
    }

    [Fact]
    public void TheButtonOfAScriptedChatSaysWhatItsAuthorWants()
    {
        var script = new Script { Sections = [DialogApp.Section("chat", new SpeechPart { Id = "late", Character = "user", Transcript = "I am late" })] };
        Play(new() { PopupType = PhonePopupNode.PopupTypes.ScriptedConversation, Script = script, SectionToPlay = "chat" });
        // In a scripted chat the label comes from the term "phone/button/send". The chat made of
        // single messages above shows "Send", although the same term is loaded.
        _app.App.WaitFor("Tell her");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AfterACallEverythingIsAsItWas(bool isSkipped)
    {
        var script = new Script { Sections = [DialogApp.Section("call", DialogApp.Line("hello", 2))] };
        // Counted before the call, because the call adds a camera of its own that must be gone
        // afterwards.
        int cameras = _app.App.World.Scenes.FindAll<Camera>().Count;
        Play(new() { PopupType = PhonePopupNode.PopupTypes.Video, Script = script, SectionToPlay = "call", VideoCameraPositionScriptTarget = DialogApp.Anna });
        _app.App.RunUntil(() => _app.Begun.Count == 1);
        Assert.Equal(cameras + 1, _app.App.World.Scenes.FindAll<Camera>().Count);
        // During the call the learner can neither skip through the speech nor look around. Both
        // must be given back, whether the call ends by itself or is interrupted.
        Assert.False(_app.Speech.EnableProgressionControls);
        Assert.True(LookLock.Of(_app.App.World).IsHeld);
        if (isSkipped)
            _app.Sequencer.CurrentStep!.SendInterrupt();
        else
            _app.App.WaitFor("Stay");
        // A few frames pass before the checks, so that the popup can finish taking things down.
        _app.App.Run(0.2);
        Assert.Equal(cameras, _app.App.World.Scenes.FindAll<Camera>().Count);
        Assert.True(_app.Speech.EnableProgressionControls);
        Assert.False(LookLock.Of(_app.App.World).IsHeld);
    }

    [Fact]
    public void AdviceCanComeAsAMessage()
    {
        // The answer carries no text of its own. Its label, the advice and the sender's name "Mei"
        // come from the terms under "talk/one".
        var answer = new ConversationAnswer { FeedbackUIOptions = ConversationAnswer.FeedbackOptions.Post };
        _app.Play(new ConversationNode
        {
            Conversation = new Conversation
            {
                ID = "talk",
                Response = Conversation.ResponsePopupEnum.TextMessage,
                DisplayFinalReviewUI = false,
                UserDialog = [new ConversationPart { ID = "one", Answers = [answer] }],
            },
        });
        _app.App.WaitFor("Hello");
        _app.App.Run(1);
        _app.App.Press("Hello");
        _app.App.WaitFor("Not so loud");
        Assert.NotNull(_app.App.Find("Mei"));
        _app.App.WaitFor("Continue");
        _app.App.Press("Continue");
        // "Continue" must also take the message off the screen.
        _app.App.RunUntil(() => _app.App.Find("Not so loud") is null);
    }

    private void Show(params NodeMessage[] messages) => Play(new() { NodeMessageList = [.. messages] });

    /// <summary>
    /// Sets the popup's id and buttons for the caller, so a node passed in needs just its content.
    /// Buttons are wired by position: "stay" is output 0 and leads to "office", "go" is output 1
    /// and leads to "home".
    /// </summary>
    private void Play(PhonePopupNode node)
    {
        (node.LocalisationID, node.Buttons) = ("phone", ["stay", "go"]);
        var graph = Sample.Graph("test", node);
        graph.Connect(node, "buttons 0", graph.Add("office", new WaitingStep()));
        graph.Connect(node, "buttons 1", graph.Add("home", new WaitingStep()));
        _app.Sequencer.ClearStackAndPlay(graph, "");
    }
}
