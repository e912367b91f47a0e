/*
 * Shows either the coach chosen last or the choice of all coaches, one panel at a time. Both ways
 * go through Open, which takes the old panel away and remembers the new one. The scene starts with
 * the chosen coach.
 */
using Mirevo.LanguageModel.Coaching;
using Mirevo.Roleplay.Coaching;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Practice;

public sealed class CoachScene : PracticeScene
{
    private DialogUI? _panel;

    public override string Name => "coach";

    public override string About => "Learners choose with whom they think a talk over.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("The coach of last time", ShowCoach),
        new("All coaches", ShowCoaches),
    ];

    private protected override void AddControls(SceneObject managers) => ShowCoach();

    private void ShowCoach()
    {
        var panel = Open<AICoachMainPanel>(AICoachMainPanel.Width);
        panel.Populate(
            AICoachSettingsHelper.GetSelectedCoach(), AICoachSettingsHelper.GetSelectedStyle(), showSkip: true, AICoachCategory.SelfReflection);
    }

    private void ShowCoaches() => Open<AICoachSelectionPanel>(AICoachSelectionPanel.Width).Populate("grace", "curious");

    /// <summary>
    /// Callers fill the panel only after this returns, so it has already been shown when Populate
    /// runs.
    /// </summary>
    private T Open<T>(float width) where T : DialogUI, new()
    {
        _panel?.Object.Destroy();
        var panel = Stage.AddDialog<T>(typeof(T).Name, width);
        _panel = panel;
        panel.Show();
        return panel;
    }
}
