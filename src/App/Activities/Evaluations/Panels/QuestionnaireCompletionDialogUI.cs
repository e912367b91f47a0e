/*
 * Ends a questionnaire with a title and button text of its own and the description from its data,
 * and hands back an empty string when pressed.
 */
namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>Thanks for the answers.</summary>
public sealed class QuestionnaireCompletionDialogUI : EvaluationDialog<QuestionnaireCompletionData, string>
{
    private const string Terms = "dialog/questionnaire/completion";

    protected override void Fill()
    {
        PopulateHeader(Data with { Title = Localisation.GetText($"{Terms}/title") });
        Button.Label.Value = Localisation.GetText($"{Terms}/button");
    }

    protected override void Press() => Continue("");
}
