/*
 * Goes back and forth between a panel with time to think and a form for typing the answer.
 * ShowStart and ShowForm each hide one and show the other, so only one is visible. The steps call
 * them directly, and Flow calls them when the learner has finished with either.
 */
using Mirevo.UI;
using Mirevo.UI.Typing;

namespace Mirevo.SceneBrowser.Practice;

public sealed class TypedAnswerScene : PracticeScene
{
    private const string Question = "Tell us about a time you changed your mind.";

    private FreeformTypeInPanelManager _start = null!;
    private DialogUI _dialog = null!;
    private FreeformTypeInFormHandler _form = null!;

    public override string Name => "typed-answer";

    public override string About => "An answer that is typed instead of said.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Time to think", ShowStart),
        new("Type", ShowForm),
        new("An answer", () => _form.Field.Value = "I wanted to keep the old timetable. Then I took the last bus home myself, with Walter’s map in my hand."),
        new("A wrong character", () => _form.Field.Value = "I said: это хорошо"),
        new("Send", () => _form.SubmitButton.OnSubmit()),
    ];

    private protected override void AddControls(SceneObject managers)
    {
        _start = Stage.AddChild<FreeformTypeInPanelManager>();
        (_start.Heading, _start.InstructionText.Value) = ("Your answer to David", Question);
        _dialog = Stage.AddDialog<DialogUI>("Form", 720);
        _dialog.AddLastWords($"I have read your letter, and I like it. {Question}");
        _dialog.StandBelowFaces();
        _form = _dialog.AddChild<FreeformTypeInFormHandler>();
        _form.MakeBrief();
        ShowStart();
        // Comes last, since Flow reads the panel, the dialog and the form on each update.
        Stage.Object.Add(new Flow(this));
    }

    private void ShowStart()
    {
        _dialog.Hide();
        _start.Setup();
        _start.Dialog.Show();
    }

    private void ShowForm()
    {
        _start.Dialog.Hide();
        // Set up again before it is shown, because Flow leaves a visible form as soon as it counts
        // as submitted.
        _form.Setup();
        _dialog.Show();
    }

    /// <summary>As steps do.</summary>
    private sealed class Flow(TypedAnswerScene scene) : Component
    {
        protected override void Update()
        {
            // Completed may stay true for many frames. ShowForm hides the panel, so the test for
            // Visible lets this happen only once.
            if (scene._start is { Completed: true, Dialog.Visible: true })
                scene.ShowForm();
            // Also runs in the frame in which ShowForm was just called, so the form must be fresh
            // by then.
            if (scene._form is { Submitted: true } && scene._dialog.Visible)
                scene.ShowStart();
        }
    }
}
