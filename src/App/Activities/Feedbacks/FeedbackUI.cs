/*
 * Builds the dialog once, then fills it with a header, a question and one control per option. Each
 * press goes through TriggerToggle, which keeps the selection within the rules of the setup and
 * updates the submit button. Whoever runs the dialog reads the ticked options from Chosen.
 */
using Mirevo.Activities.Evaluations;
using Mirevo.Activities.Evaluations.Panels;
using Mirevo.UI;

namespace Mirevo.Activities.Feedbacks;

/// <summary>A question with options that can be ticked.</summary>
public sealed class FeedbackUI : DialogUI
{
    private readonly List<MCQOption> _spawnedOptions = [];
    private Text _header = null!;
    private Text _question = null!;
    private Column _optionsHolder = null!;
    private Button _submit = null!;
    private Feedback _setup = null!;

    /// <summary>What is ticked, in the order in which it stands.</summary>
    public IEnumerable<EvaluationOption> Chosen =>
        _spawnedOptions.Where(static option => option.IsSelected).Select(static option => option.Option);

    public void Fill(Feedback setup, string header, string question, IEnumerable<EvaluationOption> options)
    {
        (_setup, _header.Value, _question.Value) = (setup, header, question);
        // Options are appended in the order given, which is also the order of Chosen.
        foreach (var option in options)
            _spawnedOptions.Add(MCQOption.AddTo(_optionsHolder, option, TriggerToggle));
        UpdateSubmitButtonState();
    }

    protected override void Build()
    {
        base.Build();
        _header = this.AddText("", TypeStyle.BodySmall, Palette.TextSoft);
        _question = this.AddText("", TypeStyle.Title);
        _optionsHolder = this.AddColumn(Space.Tiny, new Edges(0, Space.Tiny));
        _submit = this.AddRow(align: Align.End).AddButton(
            Localisation.GetText("feedback/submit"), () => ButtonClicked(0), ControlStyle.Primary);
    }

    private void TriggerToggle(MCQOption pressed)
    {
        // Read before the others are cleared; otherwise pressing a ticked option in single
        // selection would tick it again, and it could not be unticked.
        bool isOn = !pressed.IsSelected;
        if (!_setup.AllowMultiSelection)
            _spawnedOptions.ForEach(static option => option.IsSelected = false);
        pressed.IsSelected = isOn;
        UpdateSubmitButtonState();
    }

    /// <summary>
    /// Submitting takes at least one tick, unless the setup allows empty feedback.
    /// </summary>
    private void UpdateSubmitButtonState() => _submit.IsInteractable = _setup.AllowEmptyFeedback || Chosen.Any();
}
