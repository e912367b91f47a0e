using System.Collections;
using Mirevo.Analysis.Reports;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;
using Mirevo.UI;
using Metrics = Mirevo.Engine.UI.Theme.Metrics;

namespace Mirevo.Analysis.Steps;

public enum DynamicAnalyticsSubmissionMode
{
    /// <summary>Hands in the first answer.</summary>
    Post,

    /// <summary>Adds another one.</summary>
    Put,

    /// <summary>Only fetches the report.</summary>
    NoSubmission,
}

/// <summary>Hands in what the learner answered, and shows them the report of it.</summary>
public sealed class DynamicAnalyticsSequence : Sequence
{
    /// <summary>Seconds for the learner to read that their answer was saved.</summary>
    private const float PauseAfterSaving = 0.8f;

    private BusySign _loading = null!;

    public DynamicAnalyticsSubmissionMode SubmissionMode { get; set; }

    /// <summary>The teacher may see it.</summary>
    public bool Submit { get; set; }

    public bool SubmitAiCoach { get; set; } = true;

    /// <summary>The answer's place in the report.</summary>
    public int SectionIndex { get; set; }

    public bool ShowReport { get; set; } = true;

    /// <summary>Shows all answers, not only that of <see cref="SectionIndex"/>.</summary>
    public bool ShowAllSections { get; set; }

    public Dictionary<string, string?>? MetaOverrides { get; set; }

    /// <summary>The teacher wants to talk about the report first.</summary>
    public bool DisableLearnerFeedback { get; set; }

    private static Report? CurrentReport => ReportManager.Instance!.CurrentReport;

    protected override IEnumerator TimelineCR()
    {
        bool isShown = ShowReport && !DisableLearnerFeedback;
        _loading = this.AddChild<BusySign>().Pin(Anchor.Bottom, y: Metrics.ScreenHeight / 4);
        _loading.Label.Value = Localisation.GetText(isShown ? "analytics/loading"
            : DisableLearnerFeedback ? "dialog/llm/submission/analysing"
            : "dialog/llm/submission/saving");
        while (true)
        {
            SetLoadingScreen(true);
            var request = ProcessAnalytics();
            yield return Wait.Until(() => request.IsCompleted);
            SetLoadingScreen(false);
            bool hasSucceeded = request is { IsCompletedSuccessfully: true } && request.GetAwaiter().GetResult();
            if (hasSucceeded && !isShown)
            {
                yield return Wait.Seconds(PauseAfterSaving);
                yield break;
            }
            var page = hasSucceeded ? MakePage() : null;
            var dialog = page ?? MakeErrorDialog();
            yield return dialog.RunCR();
            if (page is not null || dialog.SelectedOption == 0)
                yield break;
            dialog.Object.Destroy();
        }
    }

    /// <summary>Also if the learner skips the step while something loads.</summary>
    protected override void OnDestroy() => AppSettings.MenusAllowed = true;

    private async Task<bool> ProcessAnalytics()
    {
        var manager = ReportManager.Instance!;
        string? id = RoleplayConversationTracker.Current.GetSubmissionId();
        return SubmissionMode switch
        {
            DynamicAnalyticsSubmissionMode.NoSubmission => await manager.GetSubmission(id),
            // Whoever went on after the first answer could not be handed in still gets a report of the others.
            DynamicAnalyticsSubmissionMode.Put when id is not null =>
                await manager.PutSubmission(id, Submit, SubmitAiCoach, SectionIndex, MetaOverrides),
            _ => await manager.PostSubmission(SectionIndex, MetaOverrides),
        };
    }

    private void SetLoadingScreen(bool isLoading)
    {
        AppSettings.MenusAllowed = !isLoading;
        _loading.IsBusy = isLoading;
    }

    /// <returns>Null if the report has nothing to show.</returns>
    private ReportPage? MakePage()
    {
        var page = new SceneObject("Report", Object).Add<ReportPage>().Fill();
        if (page.Fill(CurrentReport, ShowAllSections ? CurrentReport?.Sections ?? [] : GetCurrentSection()))
            return page;
        MVLogger.Log($"DynamicAnalyticsSequence: No assessments found for sectionIndex {SectionIndex}", LogClassification.Error);
        page.Object.Destroy();
        return null;
    }

    /// <summary>The one with the number of this step, or else the one that stands there.</summary>
    private Section[] GetCurrentSection()
    {
        var sections = CurrentReport?.Sections ?? [];
        var section = sections.FirstOrDefault(one => one.SectionIndex == SectionIndex) ?? sections.ElementAtOrDefault(SectionIndex);
        return section is null ? [] : [section];
    }

    private DialogUI MakeErrorDialog()
    {
        var dialog = this.AddDialog<DialogUI>("ReportError");
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.PopulateWithLocalisationIDs("analytics/error/title", "analytics/error/text", "analytics/error/leave", "analytics/error/retry");
        return dialog;
    }
}
