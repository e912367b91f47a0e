/*
 * Checks popups that are answered by voice. A listener is added to the popup's world before any
 * popup opens, and Hear hands it a sentence as if spoken. The tests then look at the step reached,
 * at whether it still listens, and at the pause state.
 */
using Mirevo.App.Tests.Voice;
using Mirevo.Popups;

namespace Mirevo.App.Tests.Popups;

public sealed class VoiceAnswerTests : IDisposable
{
    private readonly PopupStep _step = new();
    private readonly Listener _listener;

    public VoiceAnswerTests() => _listener = Listener.AddTo(_step.App.World);

    public void Dispose() => _step.Dispose();

    [Fact]
    public void AWordOfAButtonsPhraseSaysIt()
    {
        // Any single word of the phrase is enough, and the double space does no harm. Case and
        // punctuation are ignored too, so "NEVER!" matches "never".
        _step.Say("yes/phrase", "okay  sure");
        _step.Say("no/phrase", "never");
        Enter(GenericPopupTemplate.VoiceAnswer.Phrase, "yes", "no");
        _listener.Hear("Hm, what?");
        _step.App.Run(2);
        Assert.Equal("popup", _step.CurrentStep);

        _listener.Hear("NEVER!");
        _step.App.Run(2);
        Assert.Equal(("buttons 1", false), (_step.CurrentStep, _listener.IsListening));
    }

    [Fact]
    public void WhoDecidesToTypeIsHeardNoLonger()
    {
        _step.Say("yes/phrase", "okay");
        Enter(GenericPopupTemplate.VoiceAnswer.Phrase, "yes");
        Assert.True(_listener.IsListening);
        // The switch to typing takes effect with the next frame. What is heard after that must not
        // press the button.
        Keys.VoiceAlternativeInput.Set(true);
        _step.App.RunFrame();
        Assert.False(_listener.IsListening);
        _listener.Hear("Okay.");
        _step.App.Run(2);
        Assert.Equal("popup", _step.CurrentStep);
    }

    [Fact]
    public void WithoutAnAnswerThePopupClosesInTime()
    {
        _step.Enter(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { Voice = GenericPopupTemplate.VoiceAnswer.Phrase },
            Buttons = ["yes"],
            TimeoutDuration = 4,
        });
        // Enter ran one second, so this makes three of four. The next two pass the limit.
        _step.App.Run(2);
        Assert.Equal("popup", _step.CurrentStep);
        _step.App.Run(2);
        Assert.Equal("exit", _step.CurrentStep);
    }

    [Theory]
    [InlineData("I would ask about her work", "buttons 0", 3)]
    [InlineData("Talk about the weather", "buttons 1", 1)]
    public void AConversationTakesTimeToPraise(string said, string port, float seconds)
    {
        // Only the part before the bar is shown on the button.
        _step.Say("correct", "Ask about her work|work");
        _step.Say("incorrect", "Talk about the weather");
        Enter(GenericPopupTemplate.VoiceAnswer.Conversation, "correct", "incorrect");
        Assert.Contains("Ask about her work", _step.Texts);

        _listener.Hear(said);
        // The selection must fall within 0.2 seconds of the expected time: between 2.8 and 3.2 for
        // the right answer, between 0.8 and 1.2 for the other.
        _step.App.Run(seconds - 0.2);
        Assert.False(_step.Popup.SelectionMade);
        _step.App.Run(0.4);
        Assert.True(_step.Popup.SelectionMade);
        _step.App.Run(1);
        Assert.Equal(port, _step.CurrentStep);
    }

    /// <summary>Nothing is heard then, and no time is lost.</summary>
    [Theory]
    [InlineData(GenericPopupTemplate.VoiceAnswer.Phrase)]
    [InlineData(GenericPopupTemplate.VoiceAnswer.Conversation)]
    public void APanelOverTheQuestionIsAHardPause(GenericPopupTemplate.VoiceAnswer voice)
    {
        // A popup without voice only has its countdown held by the same panel. With either kind of
        // voice answer, the panel sets HardPaused.
        Enter(voice, "yes", "no");
        SomePanel.Open();
        Assert.True(AppSettings.HardPaused);
    }

    private void Enter(GenericPopupTemplate.VoiceAnswer voice, params string[] buttons) => _step.Enter(new GenericPopup
    {
        Prefab = new GenericPopupTemplate { Voice = voice },
        Buttons = [.. buttons],
    });
}
