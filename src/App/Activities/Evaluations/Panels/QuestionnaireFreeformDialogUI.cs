namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>An open question.</summary>
public sealed class QuestionnaireFreeformDialogUI : EvaluationDialog<QuestionnaireFreeformData, string>
{
    private const int MaxAnswerLength = 1000;

    private TextField _field = null!;

    protected override float PanelWidth => 656;

    protected override void BuildContent()
    {
        _field = this.AddChild<TextField>();
        _field.Lines = 10;
    }

    protected override void Fill()
    {
        PopulateHeader(Data);
        Button.Label.Value = Localisation.GetText("dialog/questionnaire/freeform/submitButton");
        Button.IsInteractable = false;
        _field.Changed.Add(text => Button.IsInteractable = text.Trim().Length is > 0 and < MaxAnswerLength);
    }

    protected override void Press() => Continue(_field.Value.Trim());
}
