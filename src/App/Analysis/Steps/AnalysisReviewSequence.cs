/*
 * Runs the end of an answer as one timeline: it waits for the recogniser, has
 * PerformanceAnalysisManager calculate, then runs the panel that was set. The panels are mutually
 * exclusive, and OnCreate logs an error unless exactly one is there. Results come from the
 * manager, with AnalysisUIConfig as the fallback when it finds none.
 */
using System.Collections;
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Panels;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.Voice.Recognition;

namespace Mirevo.Analysis.Steps;

/// <summary>Waits for the last word of an answer, judges it and shows the result.</summary>
public sealed class AnalysisReviewSequence : Sequence
{
    /// <summary>Seconds.</summary>
    private const float LongestWait = 5;

    public AnalysisUIConfig AnalysisUIConfig { get; set; } = new() { ID = "" };

    public GenericAdvancedAnalysisUI? GenericAdvancedAnalysisUI { get; init; }

    public DetailedAnalysisUI? DetailedAnalysisUI { get; init; }

    public AnalysisUI? PassFailAnalysisUI { get; init; }

    protected override void OnCreate()
    {
        if (new DialogUI?[] { GenericAdvancedAnalysisUI, DetailedAnalysisUI, PassFailAnalysisUI }.Count(static view => view is not null) != 1)
            MVLogger.Log("You can only have one type of Analysis UI panel set in an AnalysisReviewSequence", LogClassification.Error);
    }

    protected override IEnumerator TimelineCR()
    {
        // No hard pause from here until the judging is done; the panels run after it is allowed
        // again.
        AppSettings.HardPauseAllowed = false;
        double end = World.Clock.Time + LongestWait;
        // A typed answer, or one without a recogniser, goes on at once. Otherwise the deadline
        // counts from the start of the step: begun at 12, it goes on at 17 at the latest, with
        // whatever was heard by then.
        yield return Wait.Until(() => HasHeardAll || World.Clock.Time >= end);
        Judge();
        AppSettings.HardPauseAllowed = true;
        var results = PerformanceAnalysisManager.Instance?.FindResults(AnalysisUIConfig) ?? AnalysisUIConfig;
        yield return GenericAdvancedAnalysisUI?.RunCR();
        // This panel needs the raw data as well as the results, and both must be set before it
        // runs. Without data it is skipped.
        if (DetailedAnalysisUI is { } detailed && PerformanceAnalysisManager.Instance?.AnalysisData is { } data)
        {
            (detailed.AnalysisData, detailed.AnalysisUIConfig) = (data, results);
            yield return detailed.RunCR();
        }
        PassFailAnalysisUI?.Populate(results.ID, results.ScoreCriterias);
        yield return PassFailAnalysisUI?.RunCR();
    }

    /// <summary>Whoever typed has said all.</summary>
    private static bool HasHeardAll => PerformanceAnalysisManager.Instance is not { AnalysisData.IsSpoken: true }
        || SpeechRecognitionManager.Instance is null or { State: SpeechRecognitionManager.ListeningState.Completed, MayHearMore: false };

    private static void Judge()
    {
        // Several faults may arrive together, and each is logged by itself. They don't end the
        // timeline, so the learner still gets to the panel.
        try
        {
            PerformanceAnalysisManager.Instance?.CalculateAnalysis();
        }
        catch (AggregateException faults)
        {
            foreach (var fault in faults.InnerExceptions)
                MVLogger.Error("Analysis", fault.Message);
        }
    }
}
