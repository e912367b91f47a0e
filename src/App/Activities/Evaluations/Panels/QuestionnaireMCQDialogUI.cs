/*
 * Lets the learner choose up to AnswerLimit options and hands back their ids.
 */
namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>One or several of some answers can be chosen. With one, another press changes the choice.</summary>
public sealed class QuestionnaireMCQDialogUI : EvaluationDialog<QuestionnaireMCQData, IReadOnlyList<string>>
{
    private readonly List<MCQOption> _options = [];
    private Column _list = null!;

    /// <summary>
    /// Worked out anew at each use, in the order of the list and not of the presses.
    /// </summary>
    private IEnumerable<MCQOption> Chosen => _options.Where(static option => option.IsSelected);

    protected override void BuildContent() => _list = this.AddOptionList();

    protected override void Fill()
    {
        PopulateHeader(Data);
        foreach (var option in Data.Options)
            _options.Add(MCQOption.AddTo(_list, option, Choose));
        // Without options nothing could be chosen, so the button is free at once and hands back an
        // empty list.
        Button.IsInteractable = _options.Count == 0;
    }

    protected override void Press() => Continue([.. Chosen.Select(static option => option.Option.ID)]);

    private void Choose(MCQOption pressed)
    {
        // With a limit of 1, pressing the chosen option again keeps it. With 2 and both places
        // taken, a third press does nothing until one of the two is pressed again and so set free.
        if (Data.AnswerLimit == 1)
            _options.ForEach(option => option.IsSelected = option == pressed);
        else if (pressed.IsSelected || Chosen.Count() < Data.AnswerLimit)
            pressed.IsSelected = !pressed.IsSelected;
        Button.IsInteractable = Chosen.Any();
    }
}
