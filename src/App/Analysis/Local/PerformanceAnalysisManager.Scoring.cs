/*
 * Judges an answer by the criteria of its config and reports two things: raw measurements and
 * graded scores. PostMeasurements runs when an answer is stopped, after the response time and body
 * figures were written to AnalysisData. CalculateAnalysis passes each criterion through TryProcess
 * to ProcessScoreCriteria, which picks a source: language model, session state, words, voice or
 * body. A source returns a number, which completes the criterion, or null, which does not. Results
 * are written into the criteria of CurrentAnalysisUIConfig, the answer's own copy, and PostScores
 * then reads them there.
 */
using System.Globalization;
using Mirevo.Analysis.Takes;
using Mirevo.Analysis.Trackers;
using Mirevo.LanguageModel;
using Mirevo.SceneStaging.Gaze;
using Mirevo.Sessions;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;
using Mirevo.Voice.Recognition;

namespace Mirevo.Analysis.Local;

/// <content>Judges what was measured, and reports both.</content>
public sealed partial class PerformanceAnalysisManager
{
    /// <summary>Seconds. A "hello" says nothing about a voice.</summary>
    private const float ShortestVoice = 1.5f;

    /// <summary>
    /// Judges the answer by all criteria. Those for which nothing was measured stay as they are. Criteria with bad content are
    /// thrown once all others are judged.
    /// </summary>
    public void CalculateAnalysis()
    {
        if (CurrentAnalysisUIConfig is not { } config || AnalysisData is not { } data)
            return;
        if (config.UseSpeechRecognition)
        {
            // Stripped in place before any criterion is judged, so the word counts and phrase
            // searches below work on text without punctuation.
            data.Transcript = TextUtils.StripPunctuation(data.Transcript);
            data.ClearTranscript = TextUtils.StripPunctuation(data.ClearTranscript);
            MVLogger.Log(
                $"Scenario ID: {ScenarioManager.Instance?.CurrentScenario?.ID} Graph name: {StepSequencer.Instance?.CurrentGraph?.Name} Transcript: {data.Transcript}",
                LogClassification.Transcript);
        }
        // ToList forces the lazy query to run here, so all criteria are judged before anything is
        // posted. They run in list order: one that reads the results of others sees only what
        // those before it have set.
        var faults = config.ScoreCriterias.Select(criteria => TryProcess(config, data, criteria)).OfType<Exception>().ToList();
        // Posted before the faults are thrown, so one bad criterion does not keep the completed
        // ones from being reported.
        PostScores(config);
        if (config.UseSpeechRecognition)
        {
            // Adds grade indices, not values: with thresholds 2 and 5, a value of 3 counts 1 and a
            // value of 5 counts 2. Criteria that were not completed take part with the value they
            // hold, which is 0 unless something set it.
            data.Score = config.ScoreCriterias.Sum(static criteria => criteria.CalculatedGrade);
            // Listen gave the recogniser the keywords of this answer; they are taken back once it
            // is judged.
            SpeechRecognitionManager.Instance?.PhrasesList = [];
        }
        if (faults.Count > 0)
            throw new AggregateException(faults);
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so the criteria after this one still get their
    /// turn. The wrapper adds the ids of the criterion and config, and keeps the cause as inner
    /// exception.
    /// </summary>
    private Exception? TryProcess(AnalysisUIConfig config, AnalysisData data, ScoreCriteria criteria)
    {
        try
        {
            ProcessScoreCriteria(config, data, criteria, out string annotation);
            if (DebugResults)
                MVLogger.Log($"{criteria.Type}: completed {criteria.Completed} = {criteria.ResultValue} ({annotation})");
            return null;
        }
        catch (Exception error)
        {
            return new InvalidOperationException($"Criterion \"{criteria.ID}\" of \"{config.ID}\": {error.Message}", error);
        }
    }

    /// <summary>
    /// A null value leaves the status as it is, unless the source has itself set it to Failed on
    /// the way.
    /// </summary>
    private void ProcessScoreCriteria(AnalysisUIConfig config, AnalysisData data, ScoreCriteria criteria, out string annotation)
    {
        annotation = "";
        // The enum has gaps, such as 11. Without this check such a number from a file would match
        // no source and the criterion would wait without any error.
        if (!Enum.IsDefined(criteria.Type))
            throw new ArgumentOutOfRangeException(nameof(criteria), criteria.Type, "There is no such type.");
        // The order of the arms matters. Model and state criteria come first because they need
        // neither recognised words nor a voice. A null from JudgeWords falls through to the next
        // arms, so Pitch in an understood, spoken answer passes JudgeWords and is settled by
        // JudgeVoice. A state that is not a whole number makes int.Parse throw, which TryProcess
        // turns into a fault.
        float? value = criteria.Type switch
        {
            >= ScoreCriteriaType.LLMFeedback and <= ScoreCriteriaType.LLMModelAnswer => AskLanguageModel(criteria, out annotation),
            >= ScoreCriteriaType.LLMBreakdownCAR and <= ScoreCriteriaType.LLMChatAnalysis => AskLanguageModel(criteria, out annotation),
            ScoreCriteriaType.StateScore => ReadState(criteria.Parameters) is { } number ? int.Parse(number, CultureInfo.InvariantCulture) : null,
            ScoreCriteriaType.StateWordCloud => CountInState(config, criteria),
            _ when data.IsUnderstood && JudgeWords(config, data, criteria, out annotation) is { } words => words,
            _ when !data.IsSpoken => null,
            _ => JudgeVoice(data, criteria.Type, out annotation)
                ?? (AppSettings.Features.VR ? JudgeBody(data, criteria.Type, out annotation) : null),
        };
        // Zero is a result and completes the criterion; only null means that nothing was measured.
        if (value is { } result)
            criteria.Complete(result);
    }

    /// <summary>
    /// Null means that the type is not about words, or that its condition is not met, and lets
    /// ProcessScoreCriteria try voice and body.
    /// </summary>
    private static float? JudgeWords(AnalysisUIConfig config, AnalysisData data, ScoreCriteria criteria, out string annotation)
    {
        annotation = "";
        string said = data.ClearTranscript;
        string list = $"{config.ID}/{criteria.Parameters}";
        switch (criteria.Type)
        {
            // Searches a fixed list of the config, not the one named by the criterion's
            // parameters, and adds up the hits of all its keywords.
            case ScoreCriteriaType.NameUseCount:
                return PerformanceAnalysisHelper.CountOccurrencesInKeywordBucket(said, $"{config.ID}/nameToRecognise").Values.Sum();
            case ScoreCriteriaType.Semantic:
                return PerformanceAnalysisHelper.CheckSemantic(said, config, criteria.Parameters, out annotation);
            case ScoreCriteriaType.PhraseCount:
                int phrases = PerformanceAnalysisHelper.CountKeywordMatchesOrAlternatives(said, Localisation.GetText(list), out annotation);
                // The annotation is kept as the result text too, and so outlives the log.
                criteria.ResultString = annotation;
                return phrases;
            case ScoreCriteriaType.FillerWordFrequency:
                return TextUtils.CountPhrases(said, Localisation.GetText(list));
            // A typed answer has no speaking time, so it drops to the default case. The speed is
            // taken from Transcript, whereas the other searches here use ClearTranscript.
            case ScoreCriteriaType.WordSpeed when data.IsSpoken:
                return PerformanceAnalysisHelper.AverageWordSpeed(data.Transcript, data.ResponseTime, out annotation);
            case ScoreCriteriaType.WordCount:
                return PerformanceAnalysisHelper.GetWordCount(said, out annotation);
            case ScoreCriteriaType.MultiBucketsCount:
                return PerformanceAnalysisHelper.CountDetectedBuckets(config, criteria.Parameters, criteria.GradeParameter);
            case ScoreCriteriaType.Transcript:
                // The criterion is reset to 0 and Failed after the check. If the transcript
                // exists, the returned 1 then completes it; otherwise the failure stands.
                bool exists = PerformanceAnalysisHelper.TranscriptChatExists(criteria, out annotation);
                (criteria.ResultValue, criteria.CompletionStatus) = (0, ScoreCriteria.Status.Failed);
                return exists ? 1 : null;
            default:
                return null;
        }
    }

    /// <summary>
    /// Pitch and volume need at least 1.5 voiced seconds: 1.5 is judged, 1.4 gives null, and so
    /// does missing voice metadata.
    /// </summary>
    private float? JudgeVoice(AnalysisData data, ScoreCriteriaType type, out string annotation)
    {
        annotation = "";
        return type switch
        {
            ScoreCriteriaType.ResponseDuration => data.ResponseTime,
            ScoreCriteriaType.MicrophoneVolumeParticipation => World.Scenes.Find<ParticipationDetection>()?.DetectionResult(),
            ScoreCriteriaType.Pitch when VoiceMetadata is { VoicedSeconds: >= ShortestVoice } voice =>
                PerformanceAnalysisHelper.GetPitchVariation(voice, out annotation),
            ScoreCriteriaType.MicrophoneVolumeAverage when VoiceMetadata is { VoicedSeconds: >= ShortestVoice } voice =>
                PerformanceAnalysisHelper.GetAverageMicrophoneVolume(voice, out annotation),
            _ => null,
        };
    }

    /// <summary>Only with a headset: nothing else sees the learner. And only what they want to be judged by.</summary>
    private static float? JudgeBody(AnalysisData data, ScoreCriteriaType type, out string annotation)
    {
        annotation = "";
        // Gaze and head criteria follow the head setting; everything else, power pose and open
        // body language included, follows the hand setting.
        bool isOfHead = type is ScoreCriteriaType.EyeContactTime or ScoreCriteriaType.HeadMovement or ScoreCriteriaType.GroupEyeContact;
        if (!(isOfHead ? Keys.HeadMovement : Keys.HandMovement).Value)
            return null;
        // Shares of time are clamped: 12 seconds of gaze in a 10 second answer give 1, not 1.2.
        // The target count is averaged over the measured parts of the answer in whole numbers: 5
        // targets in 2 parts give 2, which among 4 people is 0.5. Math.Max keeps that division
        // from failing at zero parts.
        return type switch
        {
            ScoreCriteriaType.EyeContactTime =>
                Math.Clamp(PerformanceAnalysisHelper.EyeContactTimeNormalised(data.EyeContactDuration, data.ResponseTime, out annotation), 0, 1),
            ScoreCriteriaType.OpenBodyLanguage =>
                Math.Clamp(PerformanceAnalysisHelper.OpenBodyLanguageTimeNormalised(data.ClosedBodyLanguageDuration, data.ResponseTime, out annotation), 0, 1),
            ScoreCriteriaType.HandMovementIntensity => data.NormalisedHandAverage,
            ScoreCriteriaType.PowerPose => data.PowerPoseDuration,
            ScoreCriteriaType.HeadMovement => data.HeadMovementScore,
            ScoreCriteriaType.GroupEyeContact => PerformanceAnalysisHelper.GetGroupEyeContact(
                PerformanceAnalysisHelper.GetEyeContactCount(), data.EyeContactTargetCount / Math.Max(1, data.AnalysisSessionCount), out annotation),
            _ => null,
        };
    }

    /// <returns>Nothing: these criteria get their result with their text.</returns>
    private static float? AskLanguageModel(ScoreCriteria criteria, out string annotation)
    {
        // The helpers receive the criterion itself to put the result in, and the null return keeps
        // ProcessScoreCriteria from completing it with a number. Without a usable model it is
        // marked Failed, because a panel treats Waiting as a result still to come.
        annotation = "";
        if (!CanAskLanguageModel)
            criteria.CompletionStatus = ScoreCriteria.Status.Failed;
        else if (criteria.Type == ScoreCriteriaType.LLMFeedback)
            PerformanceAnalysisHelper.GetLLMFeedbackResult(criteria, out annotation);
        else if (criteria.Type == ScoreCriteriaType.LLMModelAnswer)
            PerformanceAnalysisHelper.GetLLMModelAnswer(criteria, out annotation);
        else if (criteria.Type == ScoreCriteriaType.LLMBreakdownCAR)
            PerformanceAnalysisHelper.GetLLMBreakdownCAR(criteria, out annotation);
        else if (criteria.Type == ScoreCriteriaType.LLMBreakdownSTAR)
            PerformanceAnalysisHelper.GetLLMBreakdownSTAR(criteria, out annotation);
        else
            PerformanceAnalysisHelper.GetLLMChatAnalysis(criteria, out annotation);
        return null;
    }

    private static bool CanAskLanguageModel => ScenarioManager.Instance?.CurrentScenario is { LlmAvailable: true } && LLMRequestsData.CanUseLLM;

    /// <summary>
    /// Null without a scenario or session. A StateScore then stays untouched, while CountInState
    /// marks its criterion as failed.
    /// </summary>
    private static string? ReadState(string key) => ScenarioManager.Instance?.CurrentSession?.GetState(key);

    /// <summary>
    /// Text without any match still completes with 0; only missing or empty text fails.
    /// </summary>
    private static float? CountInState(AnalysisUIConfig config, ScoreCriteria criteria)
    {
        if (ReadState(criteria.Parameters) is { Length: > 0 } text)
        {
            int count = PerformanceAnalysisHelper.CountKeywordMatchesOrAlternatives(
                text, Localisation.GetText($"{config.ID}/{criteria.Parameters}"), out string found);
            criteria.ResultString = found;
            return count;
        }
        criteria.CompletionStatus = ScoreCriteria.Status.Failed;
        return null;
    }

    /// <summary>
    /// Measures that are switched off or cannot be taken are left out of the dictionary rather than
    /// sent as zero. An answer without a config is not reported.
    /// </summary>
    private void PostMeasurements()
    {
        if (CurrentAnalysisUIConfig is not { } config || AnalysisData is not { } data)
            return;
        var measures = new Dictionary<string, object>();
        if (Keys.HeadMovement.Value && GazeTracking.GetOrderedTargetTimings() is { Count: > 0 } gaze)
            measures["EyeContactTime"] = new EyeContactMeasure([.. gaze.Select(static look => new GazeTime(look.Path, look.Seconds))]);
        bool seesBody = config.UserBodyTracking && AppSettings.Features.VR;
        if (seesBody && Keys.HeadMovement.Value)
            measures["HeadMovement"] = new HeadMovementMeasure(data.HeadMovementScore, 0);
        if (seesBody && Keys.HandMovement.Value)
        {
            measures["PowerPose"] = new PoseDetectionMeasure("power", data.PowerPoseDuration);
            // Read from the rig at this moment, unlike the hand criterion, which is judged by
            // NormalisedHandAverage.
            measures["HandMovementIntensity"] = new HandMovementMeasure("averageVelocity", PerformanceAnalysisHelper.AverageHandVelocity(), 0);
        }
        if (config.UseProsody)
        {
            // A typed answer has no metadata, so an empty one takes its place and the entries are
            // still sent. ShortestVoice does not apply here, and the volume is the overall
            // average, not the volume of speech that the criterion uses.
            var voice = VoiceMetadata ?? new VoiceMetadata();
            voice.GetPitchVariation(out float mean, out float deviation);
            measures["Pitch"] = new VoicePitchMeasure(Round(deviation), Round(mean), voice.GetPitchSamplesCount());
            measures["MicrophoneVolumeAverage"] = new VoiceVolumeMeasure(Round(voice.GetAverageVolume()), voice.GetVolumeSamplesCount());
        }
        if (config.UseSpeechRecognition)
        {
            measures["WordSpeed"] = new WordSpeedMeasure(
                Round(PerformanceAnalysisHelper.AverageWordSpeed(data.Transcript, data.ResponseTime, out _)), TextUtils.WordCount(data.Transcript));
        }
        ReportingManager.Post(Verbs.Measured, config.ID, new MeasuredEvent(data.ResponseTime, measures));
    }

    /// <summary>
    /// Only criteria completed by now are sent; one still waiting for the model is left out. The
    /// cast to a nullable grade makes an index beyond the list yield an empty name instead of
    /// PayAttention, the enum's zero value. Grade 2 of PayAttention, Good, Optimal is sent as
    /// "optimal".
    /// </summary>
    private static void PostScores(AnalysisUIConfig config) => ReportingManager.Post(Verbs.Scored, config.ID, new ScoreEvent(
        [.. config.ScoreCriterias.Where(static criteria => criteria.Completed).Select(static criteria => new ScoreResult(
            LowerFirst($"{criteria.Type}"),
            criteria.ID,
            criteria.ResultValue,
            criteria.CalculatedGrade,
            LowerFirst($"{criteria.GradeTypesInOrder.Select(static grade => (ScoreCriteria.GradeType?)grade).ElementAtOrDefault(criteria.CalculatedGrade)}"),
            criteria.ResultString))]));

    /// <summary>
    /// Changes the first letter only: "WordCount" becomes "wordCount". The length check covers the
    /// empty grade name from PostScores.
    /// </summary>
    private static string LowerFirst(string name) => name.Length > 0 ? char.ToLowerInvariant(name[0]) + name[1..] : "";

    /// <summary>
    /// Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
    /// </summary>
    private static int Round(float value) => (int)MathF.Round(value);
}
