using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Activities.VoiceTutorial;

/// <summary>Somebody waits until the learner says something, whatever it is. Whoever does not want to can type instead.</summary>
public sealed class CheckVoiceTutorialTemplate : StepTemplate
{
    public Script? Script { get; set; }

    public string Reminder1ScriptSection { get; set; } = "";

    public string Reminder2ScriptSection { get; set; } = "";

    public string SuccessScriptSection { get; set; } = "";

    public string FailScriptSection { get; set; } = "";

    /// <summary>Seconds of silence before each reminder.</summary>
    public float RemindAfterSecs { get; set; } = 10;

    /// <summary>The term above "title", "text" and "button".</summary>
    public string Term { get; set; } = "";

    public override IEnumerable<string> Problems => Script.FindProblems(
        Script, new[] { Reminder1ScriptSection, Reminder2ScriptSection, SuccessScriptSection, FailScriptSection }.Where(static id => id.Length > 0));

    public override IEnumerable<string> Terms => [$"{Term}/title", $"{Term}/text", $"{Term}/button"];

    public override void Build(SceneObject root)
    {
        var dialog = root.Box().AddDialog<DialogUI>("Hello");
        dialog.AddTexts();
        var answers = dialog.AddAnswers();
        dialog.PopulateWithLocalisationIDs($"{Term}/title", $"{Term}/text", $"{Term}/button");
        answers.Last?.Style = ControlStyle.Quiet; // Learners shall speak. This is for whoever cannot.
        root.Add(new CheckVoiceTutorialSequence(this, dialog));
    }
}
