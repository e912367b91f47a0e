/*
 * Asks one quiz question and hands back the chosen option, or null if there was none to choose.
 * With ShowAnswers the button works in two steps: the first press goes to Reveal, which marks the
 * options and locks them, and the second closes the panel. Without it, the first press closes the
 * panel.
 */
using Mirevo.Accessibility;
using Mirevo.Voice.Sounds;

namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>One of some answers can be chosen. If the quiz says so, the learner reads at once whether it is right.</summary>
public sealed class QuizMCQDialogUI : EvaluationDialog<QuizMCQData, EvaluationOption?>
{
    private const string Terms = "dialog/quiz/mcq";

    private readonly List<MCQOption> _options = [];
    private Column _list = null!;
    private bool _answersShown;

    private MCQOption? Chosen => _options.Find(static option => option.IsSelected);

    protected override void BuildContent() => _list = this.AddOptionList();

    protected override void Fill()
    {
        PopulateHeader(Data);
        foreach (var option in Data.Options)
            _options.Add(MCQOption.AddTo(_list, option, Choose));
        Button.Label.Value = Localisation.GetText($"{Terms}/submitButton");
        // A question without options can only be passed over, so its button is free at once.
        Button.IsInteractable = _options.Count == 0;
    }

    protected override void Press()
    {
        // _answersShown tells the second press from the first; the choice is still there, as the
        // list is locked.
        if (Data.ShowAnswers && !_answersShown && Chosen is { } chosen)
            Reveal(chosen);
        else
            Continue(Chosen?.Option);
    }

    private void Choose(MCQOption pressed)
    {
        // Read before the loop, which overwrites it. Pressing the chosen option again leaves none
        // chosen and turns the button off.
        bool isTakenBack = pressed.IsSelected;
        _options.ForEach(option => option.IsSelected = option == pressed && !isTakenBack);
        Button.IsInteractable = !isTakenBack;
    }

    private void Reveal(MCQOption chosen)
    {
        _answersShown = true;
        // From here on the choice must not change: it has been judged, and the next press hands it
        // back.
        _list.Object.GetOrAdd<Group>().IsInteractable = false;
        foreach (var option in _options)
        {
            // Being right is tested first, so a right choice is never marked wrong, and right
            // options that were missed are marked, too.
            if (option.Option.IsRight)
                option.Show(MCQOption.MCQOptionUIState.Correct);
            else if (option == chosen)
                option.Show(MCQOption.MCQOptionUIState.Wrong);
            else
                option.Rest();
        }
        bool isRight = chosen.Option.IsRight;
        AudioController.Instance?.PlayUI(isRight ? UISounds.CorrectObservation : UISounds.IncorrectObservation);
        Remark.Value = Localisation.GetText(isRight ? $"{Terms}/positiveFeedback" : $"{Terms}/negativeFeedback");
        Button.Label.Value = Localisation.GetText($"{Terms}/continueButton");
        // After a right choice this is empty and only the remark is read out; after a wrong one
        // the texts of the right options follow.
        var right = _options.Where(option => !isRight && option.Option.IsRight).Select(static option => option.Option.Text);
        ScreenReaderManager.Instance?.ReadMore([Remark.PlainValue, .. right]);
    }
}
