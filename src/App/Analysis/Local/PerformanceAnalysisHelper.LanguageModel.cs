/*
 * Fills a criterion from the response to the request that its Parameters name. The public methods
 * differ in the response type they expect and in the callback that copies its figures. They all go
 * through Read, which runs the callback on success alone and sets CompletionStatus. Nothing here
 * waits for a reply, so a criterion left Waiting has to be read again later.
 */
using Mirevo.LanguageModel;

namespace Mirevo.Analysis.Local;

/// <content>What a language model thinks of an answer. The criterion's parameters name the request that asked it.</content>
public static partial class PerformanceAnalysisHelper
{
    public static void GetLLMFeedbackResult(ScoreCriteria criteria, out string annotation) =>
        Read<LLMResponseUserEvaluation>(criteria, out annotation, evaluation =>
        {
            (criteria.ResultString, criteria.ResultValue) = (evaluation.Feedback, evaluation.Score);
            return $"LLM Feedback score {evaluation.Score}";
        });

    public static void GetLLMModelAnswer(ScoreCriteria criteria, out string annotation) =>
        Read<LLMResponseUserEvaluation>(criteria, out annotation, evaluation =>
        {
            // Only the text is taken; ResultValue keeps what it had.
            criteria.ResultString = evaluation.GoodExample;
            return "LLM Model answer received";
        });

    public static void GetLLMBreakdownCAR(ScoreCriteria criteria, out string annotation) =>
        ReadBreakdown<LLMResponseBreakdownCAR>(criteria, "LLM BreakdownCAR received", out annotation);

    public static void GetLLMBreakdownSTAR(ScoreCriteria criteria, out string annotation) =>
        ReadBreakdown<LLMResponseBreakdownSTAR>(criteria, "LLM BreakdownSTAR received", out annotation);

    public static void GetLLMChatAnalysis(ScoreCriteria criteria, out string annotation) =>
        Read<LLMResponseChatAnalysis>(criteria, out annotation, analysis =>
        {
            // Parameters finds the request while ID picks the result from it, so several criteria
            // can share one chat analysis.
            analysis.SaveResponse(criteria.Parameters);
            (criteria.ResultString, criteria.ResultValue) = (analysis.EvaluateResultString(criteria.ID), analysis.EvaluateResultValue(criteria.ID));
            return "LLM LLMResponseChatAnalysis received";
        });

    private static void ReadBreakdown<T>(ScoreCriteria criteria, string note, out string annotation) where T : LLMResponseBreakdown =>
        Read<T>(criteria, out annotation, breakdown =>
        {
            breakdown.SaveResponse(criteria.Parameters);
            // All or nothing: 100 or 0, and ResultString is not set.
            criteria.ResultValue = breakdown.Result ? 100 : 0;
            return note;
        });

    /// <param name="take">Takes the answer over, and says so for the log.</param>
    private static void Read<T>(ScoreCriteria criteria, out string annotation, Func<T, string> take) where T : LLMResponseData
    {
        // The cast gives null if there is no request, no response or one of another type. The
        // status is then null as well and falls to the last arm, Failed. On success, take runs
        // before the tuple is assigned, so the results are in place when the status becomes
        // Completed.
        var response = LLMManager.Instance.GetLLMRequest(criteria.Parameters)?.Response as T;
        (criteria.CompletionStatus, annotation) = response?.Status switch
        {
            LLMResponseStatus.Success => (ScoreCriteria.Status.Completed, take(response)),
            LLMResponseStatus.NotStarted or LLMResponseStatus.Waiting => (ScoreCriteria.Status.Waiting, "waiting for API response"),
            _ => (ScoreCriteria.Status.Failed, "API call failed"),
        };
    }
}
