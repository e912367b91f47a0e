/*
 * Plays a survey as one step: it can empty the room, forgets earlier Likert answers on request,
 * runs the panel and, for a branching Likert survey, chooses the output. SurveyNode sets the
 * properties and may swap the panel before TimelineCR uses them. Whether a Likert question was
 * answered shows in the survey's Results, whose count is compared before and after the panel's
 * run.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Surveys;

/// <summary>Runs a survey, at the end of a unit in an empty room.</summary>
public sealed class SurveySequence : Sequence
{
    private SceneObject? _panel;

    public Survey? Survey { get; set; }

    public bool ExitSurvey { get; set; } = true;

    /// <summary>Empty for all questions.</summary>
    public string QuestionID { get; set; } = "";

    public bool ResetResults { get; set; }

    public bool BranchResult { get; set; }

    public bool AllowSkip { get; set; }

    /// <summary>
    /// Looks among inactive objects too, because the panel can still be hidden before Run shows it.
    /// </summary>
    private SurveyUI? SurveyUI => _panel?.FindInChildren<SurveyUI>(inactive: true);

    public override bool ShouldSkip() => !AppSettings.AnalyticsEnabled;

    public override bool AllowUserSkip() => AllowSkip;

    /// <summary>Puts another panel in the place of the one before.</summary>
    public void SetSurveyUI(StepTemplate template)
    {
        _panel?.Destroy();
        _panel = template.Instantiate(Object);
    }

    protected override IEnumerator TimelineCR()
    {
        if (ExitSurvey)
            yield return EmptyRoomCR();
        var likert = Survey as LikertSurvey;
        if (ResetResults)
        {
            Survey?.Results.Clear();
            likert?.QuestionsAnswered.Clear();
        }
        // Counted after the reset: otherwise clearing three old answers and adding one would look
        // like a change even without a new answer.
        int answers = Survey?.Results.Count ?? 0;
        if (Survey is not null && SurveyUI is { } panel)
            yield return panel.Run(Survey, QuestionID);
        if (likert is null || likert.Results.Count == answers)
            yield break; // What was skipped does not count.
        likert.QuestionsAnswered.Add(QuestionID);
        // Results count from 0, so 0 and 1 leave through "A", and 2 or more through "B".
        if (BranchResult)
            NodeOwner?.OnExit(likert.Results[^1] < 2 ? "A" : "B");
    }

    private static IEnumerator EmptyRoomCR()
    {
        yield return ScreenFade.Active?.FadeOutCR();
        AvatarManager.Instance?.UnloadAll(keepUser: AppSettings.Features.VR);
        if (!AppSettings.Features.VR && EnvironmentManager.Instance?.GetHeroView() is { } view)
            LookFrom(view);
        yield return ScreenFade.Active?.FadeInCR();
    }

    private static void LookFrom(Transform view)
    {
        if (PlayerRigManager.Instance?.ActiveRig is not { } rig)
            return;
        rig.SetPositionRotation(view.Position, view.Rotation, PlayerRig.ReferencePoint.Eye);
        rig.CameraController?.LookAt(view.Position + view.Forward, CameraController.DefaultFOV, verticalDisplacement: 0, animate: false);
    }
}
