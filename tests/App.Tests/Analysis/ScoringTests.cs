/*
 * Checks how the local services grade answers, from recorded or synthetic sound and from typed
 * text. A test makes an AnswerApp, answers with Speak or Type, adjusts the take where a recogniser
 * or sensor would have filled it, and reads the assessments that HandIn returns. Changes to the
 * take or the settings have to come before HandIn. Several tests compare two runs that differ in
 * one thing, such as a pause, so they hold without knowing the exact pace.
 */
using Mirevo.Analysis.Reports;
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.Engine.Audio;

namespace Mirevo.App.Tests.Analysis;

/// <summary>What the local services say about answers.</summary>
public sealed class ScoringTests
{
    /// <summary>
    /// 34 words in five sentences. The four places with a full stop and a space are where another
    /// test puts its fillers.
    /// </summary>
    private const string Said = "I worked in a small hotel near the station. One evening the lights went out. We had forty guests. "
        + "I made tea, and asked everybody to sit together. Nobody wanted to go to bed.";

    [Fact]
    public void TheSameAnswerHasAnotherWeaknessWhenItIsSaidInAnotherWay()
    {
        var calm = JudgeWeakest(SpokenWords.Say(Said));
        var quiet = JudgeWeakest(Weaken(SpokenWords.Say(Said)));
        // Four sentences now begin with "Basically", while voice and loudness stay those of the
        // calm one.
        var hurried = JudgeWeakest(SpokenWords.Say(Said.Replace(". ", ". Basically, ")));
        AssessmentType[] weaknesses = [quiet.Type, hurried.Type];
        Assert.Equal([AssessmentType.VocalVolume, AssessmentType.Fillers], weaknesses);
        // Without this, a service that named one of these weaknesses for every answer could pass
        // half of the test.
        Assert.DoesNotContain(calm.Type, weaknesses);
        Assert.Contains("basically", hurried.Feedback, StringComparison.OrdinalIgnoreCase);
    }

    /// <param name="range">Hz by which a voice of 120 Hz rises and falls: a man who reads aloud well has 30.</param>
    [Theory]
    [InlineData(12, "Poor")]
    [InlineData(35, "Excellent")]
    public void AFlatVoiceIsToldFromALivelyOne(float range, string grade)
    {
        using var app = new AnswerApp(LocalAnalysisTests.Hum(seconds: 6, pitch: 120, range, loudness: 0.3f));
        app.Speak().TranscriptMetric.Transcript = "I hum."; // No recogniser hears words in it, and only who speaks is judged.
        Assert.Equal(grade, app.HandIn().Sections!.Single().Assessments!.Single(static side => side.Type == AssessmentType.VocalPitch).GradeType);
    }

    [Fact]
    public void WhoThinksBeforeTheySpeakIsNoSlowSpeaker()
    {
        // The feedback is compared as a whole, so a silence of 15 seconds may not change a single
        // word or figure in it.
        Assert.Equal(JudgePace(pause: 0.5), JudgePace(pause: 15));

        static string? JudgePace(double pause)
        {
            using var app = new AnswerApp(SpokenWords.Say(Said, pause));
            var words = app.Speak().TranscriptMetric;
            (words.Transcript, words.ClearTranscript) = (Said, Said);
            return app.HandIn().Sections!.Single().Assessments!.Single(static side => side.Type == AssessmentType.WordsPerMinute).Feedback;
        }
    }

    [Fact]
    public void WhoTypesTheRestOfATalkIsNoSlowSpeaker()
    {
        Assert.Equal(JudgePace(types: false), JudgePace(types: true));

        static string? JudgePace(bool types)
        {
            using var app = new AnswerApp(SpokenWords.Say(Said));
            var words = app.Speak().TranscriptMetric;
            (words.Transcript, words.ClearTranscript) = (Said, Said);
            if (types)
                app.Type("My microphone has gone. I would like to come on Monday at ten.", seconds: 40);
            return app.HandIn().Sections!.Single().Assessments!.Single(static side => side.Type == AssessmentType.WordsPerMinute).Feedback;
        }
    }

    [Fact]
    public void WhomNobodyUnderstoodAndWhoTypesIsNoSlowSpeaker()
    {
        // There is sound but no word in it, and the words that do exist were typed. Neither gives
        // a pace, so the side is still listed but not processed.
        using var app = new AnswerApp(LocalAnalysisTests.Hum(seconds: 3, pitch: 120, range: 30, loudness: 0.3f));
        app.Speak().TranscriptMetric.Transcript = "";
        app.Type("My microphone has gone. I would like to come on Monday at ten.", seconds: 40);
        var pace = app.HandIn().Sections!.Single().Assessments!.Single(static side => side.Type == AssessmentType.WordsPerMinute);
        Assert.Equal("NotProcessed", pace.GradeType);
    }

    [Theory]
    [InlineData("en", "Length", "I worked at the hotel <b>Corso</b>")]
    [InlineData("fr", "Longueur", "Je travaillais dans un hôtel, le <b>Corso</b>")]
    [InlineData("de", "Länge", "Ich habe im Hotel <b>Corso</b> gearbeitet")]
    public void ATypedAnswerIsJudgedInTheLearnersLanguageByWhatCanBeRead(string language, string title, string sentence)
    {
        using var app = new AnswerApp();
        // The stored language and that of the texts are both set, and before the answer is typed,
        // as title and feedback are expected in that language.
        Keys.LanguageCode.Set(language);
        Localisation.SetLanguage(language);
        app.Type($"{sentence}.");
        var sides = app.HandIn().Sections!.Single().Assessments!;

        var length = sides.Single(static side => side.Type == AssessmentType.Length);
        Assert.Equal((title, "Poor"), (length.Title, length.GradeType));
        // The feedback must quote the sentence with its tags as they were typed.
        Assert.Contains(sentence, length.Feedback);
        // Fillers are listed but not processed, whereas the sides that need a voice or a headset
        // must be missing from the list altogether.
        Assert.Equal(Status.NotProcessed, sides.Single(static side => side.Type == AssessmentType.Fillers).Status);
        AssessmentType[] unheard = [AssessmentType.WordsPerMinute, AssessmentType.VocalVolume, AssessmentType.VocalPitch, AssessmentType.Gaze];
        Assert.DoesNotContain(sides, side => unheard.Contains(side.Type));
    }

    /// <summary>Nobody can listen to what was left out, and what was answered is judged without it.</summary>
    [Theory]
    [InlineData("There is no answer here yet.", null, null)]
    [InlineData("What can be counted is fine here.", Said, null)]
    [InlineData("What can be counted is fine here.", null, Said)]
    public void WhatWasLeftOutWasNotMisunderstood(string told, string? first, string? second)
    {
        using var app = new AnswerApp();
        // The first answer creates the submission and the second joins it as section 1 under the
        // same id. The last two cases swap the answered one, so the place of the gap must not
        // matter.
        Answer(first);
        string? id = app.HandIn().Id;
        Answer(second);
        Assert.True(app.Backend.Finish(app.Reports.PutSubmission(id, submit: false, submitAiCoach: false, sectionIndex: 1)));
        Assert.StartsWith(told, app.Reports.CurrentReport!.Description);

        void Answer(string? text)
        {
            // Starts afresh even when nothing is typed, so that the second answer cannot inherit
            // the text of the first.
            app.Reports.Initialise();
            if (text is not null)
                app.Type(text);
        }
    }

    [Fact]
    public void NobodyIsToldToListenToASilence()
    {
        // 32000 samples at 16000 a second are two seconds of silence.
        using var app = new AnswerApp(new AudioClip("silence", new float[32000], channels: 1, rate: 16000));
        app.Speak();
        Assert.StartsWith("There is no answer here yet.", app.HandIn().Description);
    }

    /// <summary>Whoever switched it off is not judged by it, and the rest still counts.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void OnlyMovementsThatTheLearnerIncludesAreHandedIn(bool head, bool hands)
    {
        using var app = new AnswerApp();
        Keys.HeadMovement.Set(head);
        Keys.HandMovement.Set(hands);
        app.Type("One evening the lights went out, and I made tea.", seconds: 4);
        var take = app.Reports.GetLatestTake()!;
        (take.VoicePitchMetric.SamplingFrequency, take.GazeMetric.Targets, take.BodyLanguageMetric.BodyLanguageScore) = (10, new() { ["eyes"] = 3 }, 3);
        AppSettings.Features.VR = true;
        var sides = app.HandIn().Sections!.Single().Assessments!;
        // The switch for hands governs both hand movement and body language, and the one for the
        // head governs gaze.
        Assert.Equal((head, hands, hands), (IsJudged(AssessmentType.Gaze), IsJudged(AssessmentType.HandMovement), IsJudged(AssessmentType.BodyLanguage)));
        // 75% agrees with a score of 3 over the 4 seconds of the answer. With hands switched off
        // there must still be feedback, but without that figure: a null would equal neither true
        // nor false.
        Assert.Equal(hands, sides.Single(static side => side.Type == AssessmentType.BodyLanguage).Feedback?.Contains("closed for 75%"));

        // Single also demands that the side is listed once, whether it is judged or not.
        bool IsJudged(AssessmentType type) => sides.Single(side => side.Type == type).Status == Status.Ok;
    }

    private static Assessment JudgeWeakest(AudioClip said)
    {
        using var app = new AnswerApp(said);
        var words = app.Speak().TranscriptMetric;
        words.ClearTranscript = words.Transcript; // As if a better recogniser had been sure of it: unsure ones are not judged.
        // Relies on the report putting the weakest side first.
        return app.HandIn().Sections!.Single().Assessments![0];
    }

    private static AudioClip Weaken(AudioClip clip)
    {
        float[] samples = new float[clip.Length];
        clip.Read(samples);
        // A factor of 0.08 is about 22 decibels less. Length and rate stay the same, so the pace
        // does too, and loudness is all that changes.
        return new AudioClip("quiet", [.. samples.Select(static sample => sample * 0.08f)], channels: 1, clip.Rate);
    }
}
