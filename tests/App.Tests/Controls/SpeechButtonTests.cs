/*
 * Checks that spoken words press the right buttons. SpeechButtonTests hands finished phrases
 * straight to a SpeechButtonController and looks at _pressed, while SpokenCommandTests plays sound
 * to a microphone and so includes recognition. In both, buttons belong to a Canvas and speech
 * control has to be switched on. A frame is run after buttons are added or changed, before a
 * phrase is said, so that the controller knows their present words.
 */
using Mirevo.Accessibility;
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.Controls;
using Mirevo.Engine.Audio;

namespace Mirevo.App.Tests.Controls;

public sealed class SpeechButtonTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly List<string> _pressed = [];
    /// <summary>
    /// Field initialisers run from top to bottom, so the app exists before this object is made.
    /// Keep it below _app.
    /// </summary>
    private readonly Canvas _canvas = new SceneObject("Screen").Add<Canvas>();

    public SpeechButtonTests()
    {
        Keys.SpeechControl.Set(true);
        Keys.VoiceRecognitionAllowed.Set(true);
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Each case is a phrase and the label it must press, or null for none. "Next." is enough for
    /// "Next page", but "Go next." does not begin like any label. "Locked" fits a button that
    /// cannot be used, and "Necks" is taken for "next" through the alternative phrases.
    /// </summary>
    [Theory]
    [InlineData("Next.", "Next page")]
    [InlineData("next page", "Next page")]
    [InlineData("Go next.", null)]
    [InlineData("...", null)]
    [InlineData("", null)]
    [InlineData("E.", null)]
    [InlineData("Locked", null)]
    [InlineData("Necks", "Next page")]
    public void WordsOfItsLabelPressAButton(string said, string? expected)
    {
        foreach (string label in new[] { "Locked", "Next page", "Back" })
            AddButton(label).IsInteractable = label != "Locked";
        var controller = new SceneObject("Managers").Add(new SpeechButtonController { AlternativePhrases = [("necks", "next")] });
        _app.RunFrame();

        controller.OnPhraseProcessed(said);
        _app.RunFrame();
        // SingleOrDefault gives null when nothing was pressed and throws on a second press, so one
        // phrase can never press two buttons unnoticed.
        Assert.Equal(expected, _pressed.SingleOrDefault());

        Keys.SpeechControl.Set(false);
        controller.OnPhraseProcessed("Back");
        Assert.DoesNotContain("Back", _pressed);
    }

    [Fact]
    public void WhatStandsOnAButtonPressesItAlsoIfAnotherBeginsAlikeOrItsSignHasChanged()
    {
        AddButton("Go to a quiet place");
        AddButton("Go on");
        var pause = _canvas.AddIconButton("pause", "menu/pause", () => _pressed.Add("pause"));
        var controller = new SceneObject("Managers").Add(new SpeechButtonController());
        _app.RunFrame();
        // Both labels begin with "Go", so the first word does not decide and the rest of the
        // phrase has to.
        controller.OnPhraseProcessed("Go on.");
        pause.Term = "menu/settings";
        _app.RunFrame();
        controller.OnPhraseProcessed("Pause.");
        controller.OnPhraseProcessed(pause.Word);
        // The former and the present word of the sign were both said, yet "pause" stands here
        // once: only one of them may press.
        Assert.Equal(["Go on", "pause"], _pressed);
    }

    [Theory]
    [InlineData("", "Two.")]
    [InlineData("Play", "Play two.")]
    public void NumbersAreSaidAsWords(string label, string said)
    {
        var buttons = new[] { AddButton(label), AddButton(label), AddButton(label) };
        int pressed = -1;
        for (int i = 0; i < buttons.Length; i++)
        {
            // A copy for each round. The loop variable is shared by the handlers and would be 3
            // for all of them once the loop is over.
            int number = i;
            buttons[i].Clicked.Add(() => pressed = number);
        }
        var controller = new SceneObject("Managers").Add(new SpeechButtonController());
        _app.RunFrame();
        controller.OnPhraseProcessed(said);
        // The button is looked up by the number at the end of its phrase, so the test does not
        // depend on which of the three was given the 2.
        Assert.Equal(UIInput.ButtonInfos.ToList().FindIndex(static info => info.PhraseKey.EndsWith('2')), pressed);
    }

    /// <summary>Numbers tell buttons apart that say the same, or nothing. None is given out twice.</summary>
    [Theory]
    [InlineData("Next")]
    [InlineData("")]
    public void EachOfSeveralButtonsKeepsWordsOfItsOwn(string label)
    {
        var buttons = new[] { AddButton(label), AddButton(label), AddButton(label) };
        _app.RunFrame();
        buttons[0].Object.Destroy();
        _app.RunFrame();
        // Three buttons less one plus two makes four. A number taken from the count of those left
        // would be given out a second time here.
        AddButton(label);
        AddButton(label);
        _app.RunFrame();
        string[] phrases = [.. UIInput.ButtonInfos.Select(static info => info.PhraseKey)];
        Assert.Equal(4, phrases.Distinct().Count());
    }

    [Fact]
    public void WordsOfSmallButtonsDoNotCoverEachOther()
    {
        var row = _canvas.AddRow();
        foreach (string word in new[] { "Larger", "Smaller", "Settings", "Magnifier" })
            row.AddIconButton("add", "", () => { }).Object.Get<MVButton>().UpdateSpeechKey(word);
        new SceneObject("Managers").Add<ButtonLabelManager>();
        _app.Run(1);

        // FromCanvas turns a canvas point into one of the label, so the negated result for zero is
        // the label's corner on the canvas. That makes labels of different buttons comparable.
        var places = row.Object.FindAllInChildren<ButtonLabel>().ToList()
            .ConvertAll(static label => (Corner: -label.Box.FromCanvas(Vector2.Zero), label.Box.Size));
        Assert.Equal(4, places.Count);
        // Two labels clash if they are less than a height apart and the left one ends beyond the
        // start of the right one. With corners at 0 and 50, a width of 60 fails and one of 50
        // passes.
        Assert.All(places, one => Assert.DoesNotContain(places, other => other != one
            && Math.Abs(one.Corner.Y - other.Corner.Y) < one.Size.Y
            && one.Corner.X < other.Corner.X && one.Corner.X + one.Size.X > other.Corner.X));

        Keys.VoiceRecognitionAllowed.Set(false);
        _app.RunFrame();
        Assert.Empty(row.Object.FindAllInChildren<ButtonLabel>()); // Nobody listens to them.
    }

    private Button AddButton(string label) => _canvas.AddButton(label, () => _pressed.Add(label));
}

public sealed class SpokenCommandTests
{
    [Fact]
    public void NewButtonsAreExpectedAtOnce()
    {
        // 80000 samples at 16000 a second are five seconds of silence, which leaves time to add
        // the button before the first word.
        var pause = AudioClip.Silent("pause", length: 80000, channels: 1, rate: 16000);
        using var speech = new SpeechApp(SpokenWords.Join([pause, .. Enumerable.Repeat(SpokenWords.Say("Tea."), 20)]));
        Keys.SpeechControl.Set(true);
        new SceneObject("Control").Add<SpeechButtonController>();
        speech.App.RunUntil(() => speech.Microphone.IsRecording());

        bool isPressed = false;
        // Added only while the microphone is already recording, so the word has to be expected
        // without a new start. It is said twenty times, and one that is understood is enough.
        new SceneObject("Screen").Add<Canvas>().AddButton("Tea", () => isPressed = true);
        speech.App.RunUntil(() => isPressed);
    }
}
