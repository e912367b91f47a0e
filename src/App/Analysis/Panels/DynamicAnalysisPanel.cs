/*
 * Shows one assessment in full: title, grade, feedback and, for some types, buttons for the
 * transcript and for reporting the feedback. Build makes two groups: _main holds the feedback, and
 * _extra stays empty until the transcript is opened in it. Swap fades from one to the other.
 * SetupPanel adds header parts and click handlers without removing earlier ones, so it should run
 * once for each panel.
 */
using Mirevo.Analysis.Reports;
using Mirevo.Engine.Timing;
using Mirevo.LanguageModel;
using Mirevo.UI.Lists;

namespace Mirevo.Analysis.Panels;

/// <summary>All that the report says about one side of an answer. Some of it can be read up in the transcript.</summary>
public sealed class DynamicAnalysisPanel : BoxComponent
{
    private const float FadeSeconds = 0.1f;

    private Group _main = null!;
    private Row _header = null!;
    private LinkedTextPages _feedback = null!;
    private Button _transcriptButton = null!;
    private Button _reportButton = null!;
    private Group _extra = null!;
    /// <summary>
    /// Assigned in SetupPanel and not in Build, so WayBack can return it only after that call.
    /// </summary>
    private Button _close = null!;

    /// <summary>Leads from the transcript to the feedback, and from there to the report.</summary>
    public Button WayBack => _extra.Object.FindInChildren<ReportTranscriptPanelUI>()?.Back ?? _close;

    public void SetupPanel(Assessment assessment, Transcript? sectionTranscript, Action close)
    {
        _header.AddText(assessment.Title ?? "", TypeStyle.Title).Grow().IsLiteral = true;
        // A grade that is unknown or has no bars leaves the header without one, and the panel
        // still opens.
        if (AssessmentLook.TryParseGrade(assessment, out var grade) && AssessmentLook.GradeOf(grade) is { } bars)
            _header.AddGrade(bars, assessment.GradeText ?? "");
        _close = _header.AddIconButton("close", "icons/close", close, ControlStyle.Bare);
        _feedback.SetText(TextUtils.AsLiteral(TextUtils.KeepMarks(assessment.Feedback ?? "", Localisation.Language)));
        _transcriptButton.Object.ActiveSelf = assessment.Type is AssessmentType.Fillers or AssessmentType.LLM;
        _reportButton.Object.ActiveSelf = assessment.Type == AssessmentType.LLM;
        // The report's id is read at the press and not at setup; it is null if there is no current
        // report.
        _reportButton.Clicked.Add(() => LLMReportManager.Ask(assessment.Feedback ?? "", ReportManager.Instance?.CurrentReport?.Id));
        _transcriptButton.Clicked.Add(() => OpenTranscriptPanel(sectionTranscript));
    }

    protected override void Build()
    {
        _main = this.AddChild<Group>("Main").Fill();
        var column = _main.Object.Add<Column>();
        column.Spacing = Space.Normal;
        _header = _main.AddRow(Space.Small);
        _feedback = _main.AddChild<LinkedTextPages>();
        _feedback.Colour = Palette.Text;
        _main.AddSpace();
        var actions = _main.AddRow(Space.Small);
        // The actions are empty here, since the assessment is known only in SetupPanel, which adds
        // the real handlers to Clicked.
        _transcriptButton = actions.AddButton(
            Localisation.GetText("analytics/transcript"), static () => { }, ControlStyle.Secondary, "article");
        _reportButton = actions.AddIconButton("flag", "dialog/llmConversationUI/report", static () => { }, ControlStyle.Bare);
        _extra = this.AddChild<Group>("Extra").Fill();
        _extra.Object.ActiveSelf = false;
    }

    /// <summary>
    /// The transcript view is made anew at each opening, once _extra is active.
    /// </summary>
    private void OpenTranscriptPanel(Transcript? transcript) => Swap(_main, _extra, () =>
        _extra.AddChild<ReportTranscriptPanelUI>().Fill().DisplayPanel(transcript, CloseTranscriptPanel));

    /// <summary>
    /// Once the transcript view is gone, WayBack finds none and returns the close button again.
    /// </summary>
    private void CloseTranscriptPanel() => Swap(_extra, _main, () => Scenegraph.DestroyChildren(_extra.Object));

    /// <summary>Fades one view out, and then the other in.</summary>
    /// <param name="between">Runs while nothing shows.</param>
    private static void Swap(Group from, Group to, Action between)
    {
        // Switched off before the fade, so that a second press cannot start another swap; the swap
        // back switches it on again.
        from.IsInteractable = false;
        Fade(from, 0).Then(() =>
        {
            from.Object.ActiveSelf = false;
            to.Object.ActiveSelf = to.IsInteractable = true;
            between();
            Fade(to, 1);
        });
    }

    /// <summary>
    /// Starts from the opposite of the target, from 1 to 0 or from 0 to 1, so the formula expects
    /// no other targets.
    /// </summary>
    private static Tween<float> Fade(Group group, float opacity) =>
        Tween.Float(1 - opacity, opacity, FadeSeconds, value => group.Opacity = value).Unscaled().For(group);
}
