/*
 * Plays sections of spoken lines and checks what is heard, which caption is shown and when the
 * section ends. DialogApp records each line as it begins and counts the ends, so the tests compare
 * those records after time has been advanced. They cover pauses, going back and forth, panels that
 * hold the flow, captions switched off, leaving early and starting within a line. The voice's own
 * time is read where captions and sound have to agree.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.Controls;
using Mirevo.Dialogs.Watching;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph.Shortcuts;

namespace Mirevo.App.Tests.Dialogs;

public sealed class AnimationManagerTests : IDisposable
{
    private readonly DialogApp _app = new();

    /// <summary>
    /// An overlap shortens the time to the next line and a negative one lengthens it: 3 - 0.5 = 2.5
    /// and 1 + 0.5 = 1.5. PAUSE2 lasts 2 seconds. The unrecorded line has no length of its own and
    /// gets 2.2 for its five words.
    /// </summary>
    [Fact]
    public void LinesFollowEachOtherWithOverlapsAndPauses()
    {
        _app.Play(
            DialogApp.Line("overlapped", 3) with { OverlapTime = 0.5f },
            DialogApp.Line("followed by a pause", 1) with { OverlapTime = -0.5f },
            new SpeechPart { Id = "PAUSE2" },
            new SpeechPart { Id = "unrecorded", Character = DialogApp.Anna, Transcript = "Five words to read aloud" },
            new SpeechPart { Id = "PAUSE" });
        _app.App.Run(9);
        // Pairs each line with its successor, so five lines give four figures and the last pause
        // has none.
        var durations = _app.Begun.Zip(_app.Begun.Skip(1), static (line, next) => Math.Round(next.Time - line.Time, 1));
        Assert.Equal([2.5, 1.5, 2, 2.2], durations);
        Assert.Equal(1, _app.Ends);
    }

    /// <summary>
    /// Rewinding 0.9 seconds into "two" goes back to "one", while at 1.2 it repeats "two" itself.
    /// Going forward leaves the order as it is, since it ends the line early and "three" follows
    /// anyway.
    /// </summary>
    [Theory]
    [InlineData(ControlEvent.Rewind, 0.9, "one two one two three")]
    [InlineData(ControlEvent.Rewind, 1.2, "one two two three")]
    [InlineData(ControlEvent.FastForward, 0.9, "one two three")]
    [InlineData(ControlEvent.Pause, 0.9, "one two three")]
    public void TheLearnerCanGoOnAndBack(ControlEvent request, double when, string lines)
    {
        _app.Play(DialogApp.Line("one", 3), DialogApp.Line("two", 3), DialogApp.Line("three", 3));
        _app.App.RunUntil(() => _app.Begun.Count == 2);
        _app.App.Run(when);
        ShortcutController.RequestShortcut(request);
        _app.App.Run(12);
        Assert.Equal(lines, string.Join(' ', _app.Begun.Select(static line => line.ID)));
        Assert.Equal(1, _app.Ends);
    }

    [Fact]
    public void CaptionsStayWithTheVoiceHoweverOftenItIsHeld()
    {
        _app.Play(DialogApp.Line("long", 9, new Caption("First", 0), new Caption("Then", 7)));
        _app.App.Run(0.5);
        // The voice plays for 0.5 + 10 × 0.23 = 2.8 seconds in all, so the first caption still
        // holds. If captions ran on their own clock, the holds would add up and "Then" would come
        // too early.
        for (int i = 0; i < 10; i++)
        {
            SomePanel.Open();
            Assert.Null(_app.Caption);
            _app.App.Run(0.21);
            SomePanel.Close();
            _app.App.Run(0.23);
        }
        Assert.Equal("First", _app.Caption);
        _app.App.RunUntil(() => _app.Caption == "Then");
        // The second caption is due at 7 on the voice's time, whatever time has passed outside.
        Assert.InRange(_app.Voice.Time, 6.9, 7.1);
    }

    [Theory]
    [InlineData("to its end")]
    [InlineData("interrupted")]
    [InlineData("left")]
    public void HoweverASectionEndsButtonsAndShortcutsAreAsBefore(string end)
    {
        // Presses are locked beforehand, because a section unlocks them while it runs. Afterwards
        // the lock has to be back, not merely left as the section had it.
        using var locked = UIInput.LockPresses();
        _app.Play(DialogApp.Line("one", 1, new Caption("Hello", 0)), DialogApp.Line("two", 1));
        _app.App.Run(0.2);
        Assert.False(UIInput.LockUIPresses);
        if (end == "interrupted")
            _app.Speech.Interrupt();
        // Destroying the object stops the routine in the middle, so the clean-up must not depend
        // on reaching the end.
        if (end == "left")
            _app.Sequencer.Object.Destroy();
        _app.App.Run(end == "to its end" ? 3 : 0.1);
        Assert.True(UIInput.LockUIPresses);
        Assert.False(_app.Voice.IsPlaying);
        Assert.Null(_app.Caption);

        // A shortcut after the end must find nobody listening; otherwise the rewind would begin a
        // line again.
        int lines = _app.Begun.Count;
        ShortcutController.RequestShortcut(ControlEvent.Rewind);
        _app.App.Run(0.5);
        Assert.Equal(lines, _app.Begun.Count);
    }

    [Fact]
    public void NobodyBeginsToSpeakBehindAPanel()
    {
        SomePanel.Open();
        _app.Play(DialogApp.Line("one", 3, new Caption("Hello", 0)));
        _app.App.Run(1);
        Assert.False(_app.Voice.IsPlaying);
        Assert.Null(_app.Caption);
        SomePanel.Close();
        _app.App.Run(1);
        Assert.True(_app.Voice.IsPlaying);
        Assert.Equal("Hello", _app.Caption);
    }

    [Fact]
    public void WhoeverHasSwitchedCaptionsOffOnlyReadsWhatIsAlwaysShown()
    {
        Keys.CaptionsEnabled.Set(false);
        _app.Play(DialogApp.Line("one", 3, new Caption("Spoken", 0), new Caption("[A bell]", 1, AlwaysShow: true), new Caption("Spoken", 2)),
            DialogApp.Line("two", 1, new Caption("[Rain]", 0, AlwaysShow: true)));
        // Looks at 0.5, 1.5, 2.5, 3.5 and 4.5 seconds. The spoken caption at 2 stays hidden but
        // still ends the bell's. The second line begins at 3, and its caption goes with it at 4.
        _app.App.Run(0.5);
        Assert.Null(_app.Caption);
        _app.App.Run(1);
        Assert.Equal("[A bell]", _app.Caption);
        _app.App.Run(1);
        Assert.Null(_app.Caption);
        _app.App.Run(1);
        Assert.Equal("[Rain]", _app.Caption);
        _app.App.Run(1);
        Assert.Null(_app.Caption);
    }

    [Fact]
    public void WhoeverSwitchesCaptionsOnInTheMiddleOfALineReadsIt()
    {
        Keys.CaptionsEnabled.Set(false);
        _app.Play(DialogApp.Line("long", 9, new Caption("First", 0), new Caption("Now", 2), new Caption("Then", 7)));
        // At 4 seconds the caption from 2 is due and the next one comes at 7. Switching on has to
        // show the current one without waiting for another to begin.
        _app.App.Run(4);
        Assert.Null(_app.Caption);
        Keys.CaptionsEnabled.Set(true);
        _app.App.Run(0.5f);
        Assert.Equal("Now", _app.Caption);
        Keys.CaptionsEnabled.Set(false);
        _app.App.Run(0.5f);
        Assert.Null(_app.Caption);
    }

    [Fact]
    public void WhoLeavesEarlyStillHearsAndReadsTheLastLine()
    {
        _app.Speech.LeaveEarly = true;
        _app.Play(DialogApp.Line("one", 1), DialogApp.Line("two", 2, new Caption("Bye", 0), new Caption("Bye, then", 1)));
        // The section ends while its last line has only begun. The voice and both captions go on
        // without it until the 2 seconds are over.
        _app.App.RunUntil(() => _app.Ends == 1);
        Assert.Equal("two", _app.Begun[^1].ID);
        _app.App.Run(1.5);
        Assert.Equal("Bye, then", _app.Caption);
        _app.App.Run(1);
        Assert.Null(_app.Caption);
    }

    [Fact]
    public void WhoeverSpeaksNextSilencesALineThatWasLeftEarly()
    {
        _app.Play(new WatchNode
        {
            Script = new Script { Sections = [DialogApp.Section("talk", DialogApp.Line("one", 3, new Caption("Bye", 0), new Caption("Bye, then", 0.5f)))] },
            Section = "talk",
            LeaveEarly = true,
        });
        // The graph has moved on to its next step, though the line of 3 seconds is still being
        // spoken.
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
        _app.App.Run(1);
        Assert.Equal("Bye, then", _app.Caption);
        Assert.True(_app.Voice.IsPlaying);

        _app.Speech.LeaveEarly = false;
        // A pause without a speaker has no sound of its own, so the silence comes from starting a
        // new section, not from another voice taking over.
        _app.Play(DialogApp.Line("PAUSE2", 0) with { Character = "" });
        _app.App.Run(0.1);
        Assert.False(_app.Voice.IsPlaying);
        Assert.Null(_app.Caption);
    }

    [Fact]
    public void WhoSkipsBeforeAVoiceIsThereDoesNotHearIt()
    {
        _app.Play(DialogApp.Line("one", 3, new Caption("Hello", 0)));
        // Interrupts before any frame has run. A voice that becomes ready afterwards must not
        // start.
        _app.Speech.Interrupt();
        _app.App.Run(0.5);
        Assert.False(_app.Voice.IsPlaying);
        Assert.Null(_app.Caption);
        Assert.Equal(1, _app.Ends);
    }

    [Fact]
    public void ALineCanBeginInItsMiddle()
    {
        // The trigger finds its target by the name of the object.
        var target = new SceneObject("Lamp").Add<Switch>();
        var line = DialogApp.Line("one", 5, new Caption("First", 0), new Caption("Now", 2), new Caption("Later", 4)) with
        {
            Triggers = [On(1), On(2), On(4)],
        };
        // Starts at 3: the caption from 2 is the one in force, and the triggers at 1 and 2 lie
        // behind.
        _app.Sequencer.StartRoutine(_app.Speech.PlayPart(line, fromTime: 3));
        _app.App.Run(0.5);
        Assert.Equal("Now", _app.Caption);
        Assert.InRange(_app.Voice.Time, 3.4, 3.6);
        // Triggers that were passed over are not made up for. One second later, at 4.5, the one at
        // 4 has fired.
        Assert.Equal(0, target.Commands);
        _app.App.Run(1);
        Assert.Equal("Later", _app.Caption);
        Assert.Equal(1, target.Commands);

        static Trigger On(float time) => new() { TriggerType = TriggerType.ScriptTarget, Target = "Lamp", AnimationID = "on", TimeCode = time };
    }

    public void Dispose() => _app.Dispose();

    private sealed class Switch : ScriptTarget
    {
        public int Commands { get; private set; }

        public override void SetCommand(string command) => Commands++;
    }
}
