/*
 * Takes recognition from recorded words to phrases, takes and commands, with a running backend
 * behind it. Each test builds a SpeechApp and compares what comes out with what was played. The
 * length of a take is often measured against the microphone's TimeListening, with a tolerance of
 * 0.1 seconds. Other tests take the service, the microphone, the language or the permission away
 * and check the state, the listener count and how listening resumes. With SpeechControl on,
 * listening goes on between answers, so that commands can be said.
 */
using Mirevo.Controls;
using Mirevo.Engine.Audio;
using Mirevo.Voice.Recognition;
using static Mirevo.Voice.Recognition.SpeechRecognitionManager.ListeningState;

namespace Mirevo.App.Tests.Voice.Recognition;

public sealed class SpeechRecognitionTests
{
    private static readonly AudioClip _answer = SpokenWords.Say("That is a good answer.");

    [Fact]
    public void MostWordsAreUnderstoodAndHaveTheirTimes()
    {
        var recording = SpokenWords.SayAll();
        using var speech = new SpeechApp(recording);
        speech.Listen();
        while (speech.Phrases.Count < SpokenWords.Sentences.Length)
            speech.WaitForPhrase();

        Assert.InRange(SpokenWords.ErrorRate(SpokenWords.Sentences, speech.Phrases), 0, 0.1);
        var words = speech.Results.SelectMany(static result => result.GetWords()!).ToList();
        // Words of different phrases are compared too, so offsets must count from the start of
        // listening and not from that of their phrase.
        Assert.All(words.Zip(words.Skip(1)), static pair => Assert.True(pair.First.Offset + pair.First.Duration <= pair.Second.Offset));
        Assert.InRange(TimeSpan.FromTicks(words[^1].Offset).TotalSeconds, recording.Seconds - 1.5, recording.Seconds - 0.4);
    }

    [Fact]
    public void TheTakeHoldsWhatWasSaidBetweenStartAndStop()
    {
        using var speech = new SpeechApp(_answer);
        speech.Listen();
        Assert.Equal("That is a good answer.", speech.WaitForPhrase());
        // Half a second is cut from the end of the take, and the setting falls back to 0 with the
        // stop, so it holds for one stop.
        speech.Recognition.TrimDurationOnStop = 0.5f;
        double heard = speech.Microphone.TimeListening;

        var take = speech.Stop()!;

        Assert.Equal(heard - 0.5, take.Seconds, 0.1);
        Assert.Equal((Completed, 0, 0f), (speech.Recognition.State, speech.Microphone.ListenersCount, speech.Recognition.TrimDurationOnStop));
    }

    [Fact]
    public void WhatIsSaidInAPauseIsForButtonsAndNoAnswer()
    {
        using var speech = new SpeechApp(SpokenWords.Join(Enumerable.Repeat(_answer, 100)));
        Keys.SpeechControl.Set(true);
        int commands = 0;
        speech.Recognition.CommandSaidEvent += _ => commands++;
        speech.Listen();
        speech.WaitForPhrase();
        PauseControl.SetHard(true);
        (int before, commands) = (speech.Phrases.Count, 0);
        // The count was set back to 0 with the pause, so these three commands were said during it.
        // They must add neither phrases nor results, apart from one that had begun before.
        speech.App.RunUntil(() => commands == 3);
        Assert.InRange(speech.Phrases.Count - before, 0, 1); // The first may have begun before.
        Assert.Equal(speech.Phrases.Count, speech.Results.Count);
        PauseControl.SetHard(false);
        speech.WaitForPhrase();
    }

    [Fact]
    public void AfterTheServiceWasGoneARetryGoesOnWithTheSameTake()
    {
        using var speech = new SpeechApp(SpokenWords.Join(Enumerable.Repeat(_answer, 100))); // Time flies while services start.
        speech.Listen();
        speech.WaitForPhrase();

        speech.Backend.Restart(whileGone: () =>
        {
            speech.App.RunUntil(() => speech.Recognition.HasServiceFailed);
            // One more frame gives the feature flag time to follow the failure.
            speech.App.RunFrame();
            Assert.Equal((Error, false), (speech.Recognition.State, AppSettings.Features.VoiceAvailable));
        });
        speech.Recognition.Retry();
        speech.WaitForPhrase(); // Heard from its middle on.

        Assert.Contains("good answer", speech.WaitForPhrase());
        Assert.Equal(Listening, speech.Recognition.State);
        // The take spans the outage as well: it is as long as the microphone listened, not just as
        // long as the service did.
        Assert.Equal(speech.Microphone.TimeListening, speech.Stop()!.Seconds, 0.1);
    }

    [Fact]
    public void WhoSpeaksGetsALostServiceBackWithoutDoingAnything()
    {
        using var speech = new SpeechApp(SpokenWords.Join(Enumerable.Repeat(_answer, 100)));
        speech.Listen();
        speech.WaitForPhrase();
        speech.Backend.Restart(whileGone: () =>
        {
            speech.App.RunUntil(() => speech.Recognition.HasServiceFailed);
            speech.App.Run(10); // It tries in vain.
        });

        speech.WaitForPhrase();
        Assert.Contains("good answer", speech.WaitForPhrase());
        Assert.Equal(speech.Microphone.TimeListening, speech.Stop()!.Seconds, 0.1);
        // An attempt to reconnect that outlived the stop could open the microphone again; ten
        // seconds would show it.
        speech.App.Run(10);
        Assert.Equal((Completed, 0), (speech.Recognition.State, speech.Microphone.ListenersCount));
    }

    [Fact]
    public void WhatWasSaidIsKeptAndTheMicrophoneClosedWhenTheServiceStaysAway()
    {
        using var speech = new SpeechApp(_answer);
        speech.Listen();
        speech.App.Run(1);
        speech.Backend.Restart(whileGone: () =>
        {
            speech.App.RunUntil(() => speech.Recognition.HasServiceFailed);
            // A retry with the service still gone has to end in Error, and the sound recorded so
            // far must survive it.
            speech.Recognition.Retry();
            speech.App.RunUntil(() => speech.Recognition.State == Error);
            Assert.Equal(speech.Microphone.TimeListening, speech.Stop()!.Seconds, 0.1);
            Assert.Equal(0, speech.Microphone.ListenersCount);
        });
    }

    /// <summary>On a busy computer, it takes long until anything is understood.</summary>
    [Fact]
    public void WhoeverBeginsToSpeakIsKnownToSpeakUntilTheyAreUnderstoodOrNobodyListens()
    {
        using var speech = new SpeechApp(_answer);
        var parts = new List<string>();
        speech.Recognition.PhraseSaidEvent += parts.Add;
        Begin();
        speech.WaitForPhrase();
        AssertIsSilent();

        Begin();
        // The connection is lost in the middle of a phrase, so IsInPhrase has to be cleared
        // without a final text.
        speech.Backend.Restart(whileGone: () => speech.App.RunUntil(() => speech.Recognition.HasServiceFailed));
        AssertIsSilent();
        speech.App.RunUntil(() => speech.Recognition.State == Listening);
        AssertIsSilent();

        Begin();
        speech.Stop();
        AssertIsSilent();

        void Begin()
        {
            // A stop comes first, so that each round begins from the same state, also the one
            // after the service came back and listening resumed by itself.
            speech.Stop();
            speech.Listen();
            AssertIsSilent();
            parts.Clear();
            speech.App.RunUntil(() => speech.Recognition.IsInPhrase);
            // IsInPhrase has to be set before the first partial text arrives.
            Assert.Empty(parts);
        }

        void AssertIsSilent() => Assert.False(speech.Recognition.IsInPhrase);
    }

    [Fact]
    public void WhereNobodyUnderstandsTheLanguageThereIsNoVoiceUntilItChanges()
    {
        using var speech = new SpeechApp(_answer);
        Keys.LanguageCode.Set("fr");
        speech.Listen();
        speech.App.RunFrame();
        Assert.Equal((Error, false), (speech.Recognition.State, AppSettings.Features.VoiceAvailable));
        speech.Stop();

        Keys.LanguageCode.Set("en");
        // Changing the language is enough to bring the voice back: one frame later, without a new
        // start.
        speech.App.RunFrame();
        Assert.True(AppSettings.Features.VoiceAvailable);
        speech.Listen();
        Assert.Equal("That is a good answer.", speech.WaitForPhrase());
    }

    [Fact]
    public void WhileTheLearnerCommandsByVoiceEachStartBeginsATakeAndListeningGoesOn()
    {
        using var speech = new SpeechApp(SpokenWords.Join(Enumerable.Repeat(_answer, 100)));
        Keys.SpeechControl.Set(true);
        speech.Listen();
        speech.WaitForPhrase();

        // Begins a new take while the first still runs, so half a second later the take holds 0.5
        // seconds and not what came before.
        speech.Listen();
        speech.App.Run(0.5);
        Assert.Equal(0.5, speech.Stop()!.Seconds, 0.1);

        // Two starts and one stop leave one listener, the one for the commands.
        Assert.Equal((Listening, 1), (speech.Recognition.State, speech.Microphone.ListenersCount));
        speech.WaitForPhrase();
    }

    [Fact]
    public void WhatWasSaidBeforeAndAfterTheMicrophoneWasOutIsHeard()
    {
        using var speech = new SpeechApp(_answer);
        Keys.SpeechControl.Set(true);
        speech.Listen();
        speech.Listen();
        Assert.Equal("That is a good answer.", speech.WaitForPhrase());
        speech.Unplug();
        speech.App.Run(3);
        speech.PlugIn();
        // Plugging in plays the recording from its start, so the same sentence is expected a
        // second time.
        Assert.Equal("That is a good answer.", speech.WaitForPhrase());
        Assert.Equal(speech.Microphone.TimeListening, speech.Stop()!.Seconds, 0.1);
    }

    [Fact]
    public void WhoCommandsByVoiceGetsALostServiceBackWithoutDoingAnything()
    {
        using var speech = new SpeechApp(SpokenWords.Join(Enumerable.Repeat(_answer, 100)));
        Keys.SpeechControl.Set(true);
        speech.Recognition.Object.Add<SpeechButtonController>();
        // No call to Listen comes before this: with SpeechControl on, SpeechButtonController gets
        // listening started itself.
        speech.WaitForPhrase();
        speech.Backend.Restart(whileGone: () => speech.App.RunUntil(() => speech.Recognition.HasServiceFailed));

        speech.WaitForPhrase();
        Assert.Contains("good answer", speech.WaitForPhrase());
        Assert.Equal((Listening, 1), (speech.Recognition.State, speech.Microphone.ListenersCount));
    }

    [Fact]
    public void AnAnswerThatEndsWhileTheServiceIsGoneKeepsItsSoundAlsoIfTheLearnerCommandsByVoice()
    {
        using var speech = new SpeechApp(SpokenWords.Join(Enumerable.Repeat(_answer, 100)));
        Keys.SpeechControl.Set(true);
        speech.Recognition.Object.Add<SpeechButtonController>();
        speech.WaitForPhrase();
        speech.Listen();
        speech.App.Run(1);
        speech.Backend.Restart(whileGone: () =>
        {
            speech.App.RunUntil(() => speech.Recognition.HasServiceFailed);
            speech.Stop();
            speech.App.Run(2); // The last words may take as long.
            // With no recording at all, the value is 0 and the check fails. One second was heard
            // before the outage, so that is the least the take may hold.
            Assert.InRange(speech.Recognition.AudioRecording?.Seconds ?? 0, 1, 60);
        });
        speech.WaitForPhrase();
    }

    [Fact]
    public void ACommandIsNoPartOfAnAnswer()
    {
        using var speech = new SpeechApp(SpokenWords.Join([_answer, SpokenWords.Say("Not today.")]));
        Keys.SpeechControl.Set(true);
        speech.Recognition.PhrasesList = ["not today"];
        speech.Recognition.PhraseProcessedEvent += text =>
        {
            if (text == "Not today.")
                speech.Recognition.TakeAsCommand();
        };
        speech.Listen();
        speech.WaitForPhrase();
        speech.WaitForPhrase();
        // The answer has to be whole but for half a second, while the command's sound is gone: the
        // take is at least 0.2 seconds shorter than the time listened.
        Assert.InRange(speech.Stop()!.Seconds, _answer.Seconds - 0.5f, speech.Microphone.TimeListening - 0.2f);
        // Both sentences came as phrases, yet TakeAsCommand keeps the second out of the results.
        Assert.Equal(["That is a good answer."], speech.Results.Select(static result => result.Text));
    }

    [Fact]
    public void WhoWasHeardOnceNeedNotShowItInTheNextUnit()
    {
        using var speech = new SpeechApp(_answer);
        speech.Listen();
        Assert.False(speech.Recognition.HasHeardWords);
        speech.WaitForPhrase();
        // A second component knows it at once, so the flag lives longer than the component that
        // heard the words.
        Assert.True(new SceneObject("Built anew").Add<SpeechRecognitionManager>().HasHeardWords);
    }

    [Fact]
    public void AStopDuringAStartLeavesNobodyListening()
    {
        using var speech = new SpeechApp(_answer);
        var starting = speech.Recognition.StartListeningAsync();
        var second = speech.Recognition.StartListeningAsync();
        // A start during a start has nothing to wait for and is complete on return.
        Assert.True(second.IsCompleted);
        speech.Recognition.StopListening();
        speech.App.RunUntil(() => starting.IsCompleted && speech.Recognition.IsTrimmingComplete);
        // Gives a start that was overtaken by the stop the time to open the microphone after all,
        // which would show in the count.
        speech.App.Run(1);
        Assert.Equal((Completed, 0), (speech.Recognition.State, speech.Microphone.ListenersCount));
    }

    [Fact]
    public void WhoeverBeginsWhileTheLastWordsOfAnotherAnswerComeIsHeardInTheirLanguage()
    {
        using var speech = new SpeechApp(_answer);
        speech.Listen();
        speech.App.Run(0.5);
        speech.Recognition.StopListening();
        // The words of the first answer may still be on their way, but the service has to use the
        // new language by the time Listen returns.
        speech.Listen("fr-FR");
        Assert.Equal("fr-FR", speech.Recognition.ServiceLanguage);
    }

    [Fact]
    public void WithoutLeaveNobodyOpensTheMicrophone()
    {
        using var speech = new SpeechApp(_answer);
        // SpeechApp has given leave in its constructor, so it is withdrawn before listening
        // starts. The state still becomes Listening, but nothing is recorded.
        Keys.VoiceRecognitionAllowed.Set(false);
        speech.Listen();
        speech.App.Run(1);
        Assert.Equal((Listening, false), (speech.Recognition.State, speech.Microphone.IsRecording()));
        Assert.False(AppSettings.Features.VoiceAvailable);
    }

    [Fact]
    public void WhoCommandsByVoiceIsHeardNoLongerOnceTheyTakeTheirLeaveBack()
    {
        using var speech = new SpeechApp(SpokenWords.Join(Enumerable.Repeat(_answer, 100)));
        Keys.SpeechControl.Set(true);
        speech.Recognition.Object.Add<SpeechButtonController>();
        speech.WaitForPhrase();

        Keys.VoiceRecognitionAllowed.Set(false);
        speech.App.Run(3);
        Assert.Equal((0, false), (speech.Microphone.ListenersCount, speech.Microphone.IsRecording()));

        // Nobody calls Listen again: giving leave back has to be enough.
        Keys.VoiceRecognitionAllowed.Set(true);
        speech.WaitForPhrase();
    }

    [Fact]
    public void WhatIsExpectedIsHeardInAShortAnswer()
    {
        using var speech = new SpeechApp(SpokenWords.Join(new[] { "Coffee.", "The blue one.", "Not today." }.Select(static text => SpokenWords.Say(text))));
        // Each entry is a phrase to expect, with a bar between alternatives.
        speech.Recognition.PhrasesList = ["coffee|tea", "the red one|the blue one", "not today"];
        speech.Listen();
        speech.App.RunUntil(() => speech.Phrases.Count == 3);
        Assert.Equal(["Coffee.", "The blue one.", "Not today."], speech.Phrases);
    }

    [Fact]
    public void ASyllableOfAnAnswerIsNoCommand()
    {
        using var speech = new SpeechApp(SpokenWords.Say("I understand."));
        // "End" sounds much like the last syllable of "understand", so an expected phrase must not
        // win over the longer words that were said.
        speech.Recognition.PhrasesList = ["end", "help"];
        speech.Listen();
        Assert.Equal("I understand.", speech.WaitForPhrase());
    }
}
