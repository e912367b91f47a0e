/*
 * Plays whole talks in the test application: typed, spoken in turns and spoken freely, with
 * failures of the backend, the microphone and the speech service. A test sets up the microphone,
 * the settings and often the faults, calls Play, and then advances the application until a text, a
 * button or a step shows up. What was said is read from the TalkApp, and what the learner said
 * from RoleplayState and the report's transcript. Time in the application passes only while the
 * test runs it, whereas recognition works in real time, so some tests have to wait in both.
 */
using Mirevo.Analysis.Reports;
using Mirevo.App.Tests.Backend;
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.LanguageModel;
using Mirevo.LocalServices;
using Mirevo.Menus.Hub;
using Mirevo.Roleplay;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Roleplay;

public sealed class RoleplayTests : IDisposable
{
    private readonly TalkApp _talk = new();

    public void Dispose() => _talk.Dispose();

    [Fact]
    public void PeopleTalkUntilAllIsSettled()
    {
        _talk.Play();
        _talk.WaitForTurn("Type");
        Assert.NotNull(_talk.App.Find("I put on a tie yesterday. For once.")); // Until the learner answers.
        // The four turns are chosen to settle the talk, so the wait for the exit depends on their
        // wording.
        string[] turns = ["How was the morning?", "I’m sorry. I forgot you.", "Tomorrow at nine I’ll come to you.", "You are somebody that I ask."];
        foreach (string turn in turns)
            _talk.Type(turn);
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        Assert.Equal("Walter: Good morning. I’ve kept you a chair.", _talk.Said[0]);
        Assert.Equal("Walter: I’m next door until four. You only have to knock.", _talk.Said[^1]);
        // Nobody may say the same line twice in one talk.
        Assert.Equal(_talk.Said.Count, _talk.Said.Distinct().Count());
        var transcript = Mirevo.Analysis.Reports.ReportManager.Instance!.ReportTranscript;
        Assert.Equal(turns, transcript.Parts.Where(part => transcript.GetSpeakerName(part.SpeakerId) == "user").Select(static part => part.Text));
    }

    [Fact]
    public void EnterBeginsEachTurn()
    {
        _talk.Play();
        // Two turns, since the button must be selected again after the first one for Enter to
        // work.
        for (int turn = 0; turn < 2; turn++)
        {
            _talk.WaitForTurn("Type");
            Assert.True(UserInterface.Of(_talk.App.World).Selection.Submit());
            _talk.App.RunUntil(() => _talk.App.World.Scenes.Find<TextField>() is not null);
            var field = _talk.App.World.Scenes.Find<TextField>()!;
            field.Value = "How was the morning?";
            field.OnSubmit();
            // The field may be removed or just hidden. Without this wait the next round could find
            // the old one.
            _talk.App.RunUntil(() => !field.Exists() || !field.Object.ActiveInTree);
        }
    }

    [Fact]
    public void WhoeverEndsTheTalkSilencesThemAndHearsAFarewell()
    {
        _talk.Play();
        // The talk is left while its second line is current. Three lines at the end then mean that
        // nothing but the farewell was said after it.
        _talk.App.RunUntil(() => _talk.Said.Count == 2);
        _talk.App.Press("End");
        _talk.App.WaitFor("Leave");
        _talk.App.Run(0.5);
        _talk.App.Press("Leave");
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        Assert.Equal(3, _talk.Said.Count);
        Assert.Equal("Walter: You have to go. Leave the door open, please.", _talk.Said[2]);
    }

    /// <summary>
    /// The learner sees the same error whether the service fails or language models are switched
    /// off. The log tells them apart: with models off, no line mentions the path, as no
    /// conversation was asked for.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATalkThatCannotBeginCanBeTriedAgain(bool isAllowed)
    {
        Keys.AIEnabled.Set(isAllowed);
        _talk.Backend.Faults.Add(new Fault { Path = "/llm/conversation", Status = 500 });
        _talk.Play();
        _talk.Answer("E009", button: 1);
        _talk.App.RunUntil(() => TalkApp.Step == "restart");
        Assert.Equal(isAllowed, _talk.App.Lines.Exists(static line => line.Message.Contains("/llm/conversation")));
    }

    [Fact]
    public void WhoseOwnModelFailsReadsWhatItSaysAndWhereToMendIt()
    {
        // The reply carries the model's own message and the path of the settings. Both must reach
        // the text of the error.
        const string Reply = """{ "error": { "code": "model", "msg": "401 Unauthorized", "settingsFile": "/home/robin/speech.json" } }""";
        _talk.Backend.Faults.Add(new Fault { Path = "/llm/conversation", Status = 502, Reply = Reply });
        _talk.Play();
        _talk.Answer("E009", button: 1);
        Assert.Contains("“401 Unauthorized”", _talk.App.Errors[^1].Message);
        Assert.Contains("/home/robin/speech.json", _talk.App.Errors[^1].Message);
    }

    /// <summary>
    /// The reply has no line to speak, only the mark that ends the talk. It must neither count as
    /// an error nor leave the learner without a last line.
    /// </summary>
    [Fact]
    public void AReplyThatOnlyEndsTheTalkLeadsToTheFarewell()
    {
        _talk.Play();
        _talk.WaitForTurn("Type");
        const string Reply = """{ "chatId": "7", "reply": { "data": [], "meta": [{ "key": "terminate", "value": "true" }] } }""";
        // Added after the opening has been answered, so that it meets the reply to “Goodbye.” and
        // not the start of the talk.
        _talk.Backend.Faults.Add(new Fault { Path = "/llm/conversation", Reply = Reply });
        int before = _talk.Said.Count;
        _talk.Type("Goodbye.");
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        Assert.Empty(_talk.App.Errors);
        Assert.True(_talk.Said.Count > before);
    }

    /// <summary>
    /// The opening fails after 1.5 seconds, which leaves time to go while it is still pending. The
    /// late failure must then be dropped, and the farewell is still heard.
    /// </summary>
    [Fact]
    public void WhoHasLeftDoesNotHearThatTheTalkCouldNotBegin()
    {
        _talk.Backend.Faults.Add(new Fault { Path = "/llm/conversation", Status = 500, DelayMilliseconds = 1500 });
        _talk.Play();
        _talk.App.RunUntil(() => _talk.Said.Count == 1);
        _talk.App.Press("End");
        _talk.App.WaitFor("Leave");
        _talk.App.Run(0.5);
        _talk.App.Press("Leave");
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        Assert.Empty(_talk.App.Errors);
        Assert.Contains("You have to go", _talk.Said[^1]);
    }

    [Fact]
    public void AfterAReplyThatDidNotComeTheLearnerSpeaksAgain()
    {
        // The first turn comes before the fault, so that the reply fails and not the opening. That
        // is a different error, E008 in place of E009, and it leads back to a turn and not out of
        // the talk.
        _talk.Play();
        _talk.WaitForTurn("Type");
        _talk.Backend.Faults.Add(new Fault { Path = "/llm/conversation", Status = 500 });
        _talk.Type("How was the morning?");
        _talk.Answer("E008", button: 1);
        _talk.WaitForTurn("Type");
    }

    [Fact]
    public void WhoStaysWhileAReplyFailsIsAnsweredNextTime()
    {
        _talk.Play();
        _talk.WaitForTurn("Type");
        // The delay leaves the reply pending while the question whether to leave is opened, so the
        // error arrives behind that question.
        _talk.Backend.Faults.Add(new Fault { Path = "/llm/conversation", Status = 500, DelayMilliseconds = 1000 });
        _talk.Type("How was the morning?");
        _talk.App.Press("End");
        _talk.App.WaitFor("Stay");
        _talk.App.RunUntil(() => _talk.App.Errors.Count > 0);
        // The test shows the dialog for the error itself, while the other question is still open.
        // Only after “Stay” can “Try again” be pressed.
        new ErrorDialogs().Show(_talk.App.Errors[^1]);
        _talk.App.Press("Stay");
        _talk.App.Run(1);
        _talk.App.Press("Try again");
        _talk.Type("How was the morning?");
        int said = _talk.Said.Count;
        // Waits for at least two more lines, so one line alone does not count as the talk going
        // on.
        _talk.App.RunUntil(() => _talk.Said.Count > said + 1);
    }

    [Fact]
    public void WhoeverLeavesInTheMiddleOfASentenceIsNoLongerHeard()
    {
        Speak(SpokenWords.Say("Tell me about your last job.", pause: 0.5));
        Keys.RoleplayVoiceMode.Set("REALTIME");
        _talk.Play();
        _talk.App.WaitFor("Walter is listening");
        Assert.True(MVMicrophone.Instance!.IsRecording());
        // The sequence is ended from outside, without the learner pressing anything. The
        // microphone and the collection of metrics must both stop all the same.
        StepSequencer.Instance!.AbortCurrentSequence(); // As for another part of the unit.
        _talk.App.RunUntil(static () => !MVMicrophone.Instance!.IsRecording(), "the microphone is closed");
        Assert.False(ReportManager.Instance!.ReportMetricsHelper.CollectionInProgress);
    }

    [Fact]
    public void OneFallsSilentForTwoSecondsButNotWhileTheApplicationIsPaused()
    {
        var words = SpokenWords.Say("Tell me about your last job.", pause: 0.5);
        Speak(words);
        Keys.RoleplayVoiceMode.Set("REALTIME");
        _talk.Play();
        _talk.App.WaitFor("Walter is listening");
        string heard = "";
        // Keeps the latest recognised phrase, both to know when recognition is through and to
        // compare it with the message in the end.
        SpeechRecognitionManager.Instance!.PhraseProcessedEvent += text => heard = text;
        _talk.App.Run(words.Seconds);
        // Waits in real time while the application's clock stands still, as each frame lasts 0
        // seconds. Otherwise the time that recognition takes would count as silence. It gives up
        // after 20,000 rounds.
        for (int i = 0; i < 20_000 && heard.Length == 0; i++)
        {
            _talk.App.RunFrame(0); // Recognition takes its own time.
            Thread.Sleep(1);
        }
        // The silence adds up to 1.8 seconds, then 20 seconds pass under a pause and an open panel
        // without counting, and 0.3 more make 2.1, which is over the limit of two seconds.
        _talk.App.Run(1.8);
        PauseControl.SetHard(true);
        _talk.App.Run(10);
        PauseControl.SetHard(false);
        SomePanel.Open();
        _talk.App.Run(10);
        SomePanel.Close();
        Assert.NotNull(_talk.App.Find("Walter is listening"));
        _talk.App.Run(0.3);
        Assert.Null(_talk.App.Find("Walter is listening"));
        _talk.App.RunUntil(() => RoleplayState.Current.UserMessage.Length > 0);
        Assert.Equal(heard.Trim(), RoleplayState.Current.UserMessage);
    }

    [Theory]
    [InlineData("REALTIME", "Walter is listening")]
    [InlineData("TURNBASED", "Speak")]
    public void NobodyListensWhileAMenuLiesOverATurn(string mode, string turn)
    {
        Speak(SpokenWords.Say("Tell me about your last job."));
        Keys.RoleplayVoiceMode.Set(mode);
        _talk.Play();
        _talk.App.WaitFor(turn);
        // In turns the microphone opens only after the learner presses the button; in the free
        // mode it is open by itself.
        if (mode == "TURNBASED")
            Press(turn);
        _talk.App.WaitFor("Walter is listening");
        ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.Accessibility);
        _talk.App.Run(0.5);
        // The position stands still while nothing is recorded. It is read half a second after the
        // panel opens, to let the recording stop first, and has to move again once the panel is
        // closed.
        int held = MVMicrophone.Instance!.GetCapturePosition();
        _talk.App.Run(1);
        Assert.Equal(held, MVMicrophone.Instance.GetCapturePosition());
        ApplicationUI.Instance.CloseCurrentlyOpenPanel();
        _talk.App.Run(1);
        Assert.NotEqual(held, MVMicrophone.Instance.GetCapturePosition());
    }

    /// <summary>Nothing more is understood of what they say, as on a busy computer.</summary>
    [Fact]
    public void NobodyAnswersInTheMiddleOfASentence()
    {
        using var service = new SlowSpeech(_talk.App);
        Speak(AudioClip.Silent("desk", length: 16000, channels: 1, rate: 16000));
        Keys.RoleplayVoiceMode.Set("REALTIME");
        _talk.Play();
        _talk.App.WaitFor("Walter is listening");
        _talk.App.WaitFor("my last words");
        // After 25 seconds without anything new the turn still goes on, and after 33 it has ended,
        // so the limit lies between the two.
        _talk.App.Run(25);
        Assert.NotNull(_talk.App.Find("Walter is listening"));
        _talk.App.Run(8); // Nobody is understood so late.
        Assert.Null(_talk.App.Find("Walter is listening"));
    }

    [Fact]
    public void WhoSpeaksFreelyWhereOthersTalkTellsThatTheyHaveDone()
    {
        using var service = new SlowSpeech(_talk.App);
        Speak(AudioClip.Silent("desk", length: 16000, channels: 1, rate: 16000));
        Keys.RoleplayVoiceMode.Set("REALTIME");
        _talk.Play();
        _talk.App.WaitFor("Good morning. I’ve kept you a chair.");
        // Taken before there is a “Done” button, to compare it with the place after the first
        // words are recognised.
        float help = PlaceOf("Help");
        _talk.App.WaitFor("my last words");
        Assert.Equal(help, PlaceOf("Help")); // Whoever reaches for it at once would press the other.
        _talk.App.Run(3);
        Press("Done");
        _talk.App.Run(5);
        Assert.Null(_talk.App.Find("Walter is listening"));
        _talk.App.RunUntil(static () => ReportManager.Instance!.GetLatestTake() is not null);
        var take = ReportManager.Instance!.GetLatestTake()!;
        // The recording may differ from the length of the take by 0.3 seconds at most.
        Assert.Equal(take.SampleDuration, take.AudioRecording!.Seconds, 0.3); // Their last words can be listened to.
    }

    /// <summary>
    /// The noise after the words lasts 20 seconds, but the turn has to end within 15, thus while
    /// the room is still loud. A turn that waited for real silence would fail.
    /// </summary>
    [Fact]
    public void ALoudRoomDoesNotHoldATurn()
    {
        var words = SpokenWords.Say("Tell me about your last job. I would like to hear all of it. What did you do there?");
        var room = SpokenWords.AddNoise(AudioClip.Silent("room", 20 * words.Rate, 1, words.Rate), 0.3f);
        Speak(SpokenWords.Join([words, room]));
        Keys.RoleplayVoiceMode.Set("REALTIME");
        _talk.Play();
        _talk.App.WaitFor("Walter is listening");
        // Each round runs a tenth of a second in the application and sleeps 50 milliseconds, so
        // recognition gets real time to keep up with the sound.
        for (double end = _talk.App.World.Clock.Time + words.Seconds + 15; _talk.App.Find("Walter is listening") is not null; _talk.App.Run(0.1))
        {
            Assert.True(_talk.App.World.Clock.Time < end);
            Thread.Sleep(50); // Recognition takes its own time.
        }
    }

    /// <summary>Noise makes another sentence of it, which nobody may quote or judge.</summary>
    [Fact]
    public void WordsThatWereHardlyHeardAreNotTakenForTheLearners()
    {
        Speak(SpokenWords.AddNoise(SpokenWords.Say("This week, I lost something myself.", pause: 0.3), 0.05f));
        Keys.RoleplayVoiceMode.Set("REALTIME");
        _talk.Play();
        _talk.App.RunUntil(() => RoleplayState.Current.UserMessage.Length > 0);
        // The message itself exists, so the talk can go on, but what may be quoted is empty, and
        // so is the clear text in the transcript.
        Assert.Equal("", RoleplayState.Current.QuotableMessage);
        Assert.Equal("", ReportManager.Instance!.ReportTranscript.Parts[^1].ClearText!.Trim());
    }

    [Fact]
    public void WhoseMicrophoneGoesInTheMiddleOfATurnHearsSoAndHasNotDone()
    {
        var words = SpokenWords.Say("Tell me about your last job.", pause: 0.5);
        Speak(words);
        Keys.RoleplayVoiceMode.Set("REALTIME");
        _talk.Play();
        _talk.App.WaitFor("Walter is listening");
        _talk.App.Run(words.Seconds);
        // An unplugged device takes the place of the working one in the middle of the turn.
        var device = new FileMicrophone(_talk.App.World.Clock, words) { IsPluggedIn = false };
        AudioRecorder.Of(_talk.App.World).Replace(device);
        _talk.App.WaitFor(Localisation.GetText("voiceMicrophoneGone"));
        // Five seconds are longer than the silence that ends a turn, yet the turn must still be
        // there when the microphone returns.
        _talk.App.Run(5);
        device.IsPluggedIn = true;
        _talk.App.WaitFor("Walter is listening");
    }

    /// <summary>
    /// The setting changes during a turn each time, and the talk has to follow without being
    /// started again, in both voice modes.
    /// </summary>
    [Theory]
    [InlineData("REALTIME", "Walter is listening")]
    [InlineData("TURNBASED", "Speak")]
    public void LearnersChangeBetweenSpeakingAndTypingInTheMiddleOfATalk(string mode, string turn)
    {
        Speak(new AudioClip("silence", new float[16_000], 1, 16_000));
        Keys.RoleplayVoiceMode.Set(mode);
        _talk.Play();
        _talk.App.WaitFor(turn);
        Keys.VoiceAlternativeInput.Set(true);
        _talk.Type("How was the morning?");
        _talk.WaitForTurn("Type");
        Keys.VoiceAlternativeInput.Set(false);
        _talk.App.WaitFor(turn);
    }

    [Fact]
    public void WhoeverTypedWhileTheServiceWasGoneSpeaksAgainInTheNextTurn()
    {
        Speak(SpokenWords.Say("Good morning."));
        _talk.Play();
        _talk.WaitForTurn("Speak");
        // What is passed in happens while the service is away: the failure is noticed only in a
        // spoken turn, after which typing is offered in its place.
        _talk.Backend.Restart(whileGone: () =>
        {
            _talk.App.RunUntil(() => SpeechRecognitionManager.Instance!.HasServiceFailed);
            _talk.App.Press("Speak");
            _talk.WaitForTurn("Done");
            _talk.App.Press("Done");
            _talk.App.WaitFor("Type instead of speaking");
            Press("Continue");
            _talk.WaitForTurn("Type");
        });
        _talk.Type("How was the morning?");
        _talk.Answer("E008", button: 1); // The new service does not know the talk.
        // Typing was accepted for that one turn only, so the next one is spoken again without the
        // learner changing a setting.
        _talk.WaitForTurn("Speak");
    }

    [Fact]
    public void TheBackendGetsWhatItNeedsAndNoMore()
    {
        _talk.Play("PauseNode", "{}");
        // A raw string without a dollar sign, so {{mood}} is sent as it stands. The score thus
        // contains a placeholder for a state that does exist.
        using var backend = new RecordingBackend(_talk.App, """{"chatId":"7","reply":{"data":[],"meta":[{"key":"terminate","value":"TRUE"},{"key":"score","value":"<b>{{mood}}"}]}}""");
        Keys.RoleplayLanguage.Set("en-GB", Layer.Unit);
        // Two states are asked for, but “missing” has no value and is left out of the overrides
        // instead of being sent empty.
        _talk.App.RunUntil(() => LLMConversationManager.Open(default, null, ["mood", "missing"], "talk", default).IsCompleted);
        var opening = backend.Get("POST /llm/conversation");
        Assert.Equal(
            """{"customisation":"forgotten-colleague","lang":"English (British)","message":null,"userInfo":{"gender":"","age":"","race":""},"overrides":{"mood":"calm"},"meta":null}""",
            opening.Body);
        Assert.DoesNotContain("sessiontoken", opening.Headers);
        Assert.False(RoleplayState.Current.LLMTerminatedChat);

        // The answer is sent to a path that contains the id of the conversation, so the id has to
        // be known first.
        _talk.App.RunUntil(() => LLMConversationManager.Conversation!.ID == "7");
        RoleplayState.Current.UserMessage = "Hello";
        var answer = LLMConversationManager.Answer(default);
        _talk.App.RunUntil(() => answer.IsCompleted);
        Assert.Equal("""{"requestType":"chat","message":"Hello","meta":{}}""", backend.Get("PUT /llm/conversation/7").Body);
        // The mark to end the talk is matched regardless of case, as “TRUE” counts, while the
        // session keeps it as it was written.
        Assert.True(RoleplayState.Current.LLMTerminatedChat);
        var session = ScenarioManager.Instance!.CurrentSession!;
        Assert.Equal("TRUE", session.GetState("terminate"));
        Assert.DoesNotContain("calm", Mustache.Replace("{{score}}", session.GetStates())); // What models write is no placeholder.
    }

    [Fact]
    public void WhatLearnersSettleBeforeATalkLasts()
    {
        Speak(SpokenWords.Say("Hello."));
        Keys.RoleplayLanguage.Set("de-DE", Layer.Persistent); // Which nobody understands here.
        _talk.Play("GenericStepNode", """{ "prefab": "RoleplaySettings" }""");
        _talk.App.WaitFor("Type instead of speaking");
        Press("Continue");
        _talk.App.WaitFor("You write, the others speak");
        Press("Change");
        Press("English (British)");
        Press("Continue");
        _talk.App.WaitFor("You talk in English (British).");
        Press("Freely");
        Press("Continue");
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        Assert.Equal((VoiceMode.realTime, "en-GB"), (RoleplayChoices.GetUserSelectedRoleplayVoiceMode(), RoleplayLanguages.Current));
        // Acts like a new start: what was volatile is gone and the stored settings are read again.
        // The voice mode is simply there, whereas the language is not in force outside a talk, but
        // the settings step offers it again when it is played.
        ConfigManager.Reset(Layer.Volatile);
        ConfigManager.LoadPersistent();
        Assert.Equal(VoiceMode.realTime, RoleplayChoices.GetUserSelectedRoleplayVoiceMode());
        Assert.Equal((null, "en-US"), (RoleplayLanguages.GetRoleplayLanguage(), RoleplayLanguages.Current)); // Other answers are not in the language of talks.
        _talk.Play("GenericStepNode", """{ "prefab": "RoleplaySettings" }""");
        _talk.App.WaitFor("You talk in English (British).");
    }

    /// <summary>
    /// The region and the case of the application's language do not matter, so “FR-ca” leads to
    /// “fr-FR”. No language, or one without talks such as “it-IT”, falls back to “en-US”.
    /// </summary>
    [Theory]
    [InlineData("", "en-US")]
    [InlineData("FR-ca", "fr-FR")]
    [InlineData("it-IT", "en-US")]
    [InlineData("pl", "pl-PL")]
    public void EachLanguageOfTheApplicationHasOneForTalks(string application, string talk) =>
        Assert.Equal(talk, RoleplayLanguages.GetDefaultRoleplayLanguageForAppLocale(application));

    /// <summary>The learner has a microphone.</summary>
    private void Speak(AudioClip words)
    {
        // Must come before the turn that is to be spoken. The device plays the clip by the
        // application's clock, and the two settings make speaking the way to answer.
        AudioRecorder.Of(_talk.App.World).Replace(new FileMicrophone(_talk.App.World.Clock, words));
        Keys.VoiceAlternativeInput.Set(false);
        Keys.VoiceRecognitionAllowed.Set(true);
    }

    private float PlaceOf(string button) => _talk.App.FindButton(button)!.Object.Transform.Position.X;

    private void Press(string button)
    {
        // A button can be visible before it may be used, so this waits for it to be interactable
        // and then runs for a second more before pressing.
        _talk.App.RunUntil(() => _talk.App.FindButton(button) is { IsInteractable: true }, button);
        _talk.App.Run(1);
        _talk.App.Press(button);
    }
}
