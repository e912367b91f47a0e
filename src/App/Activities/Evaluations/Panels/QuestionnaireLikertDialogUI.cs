/*
 * Asks for a rating from 1 to 5 and hands it back as a number. The button stays off until a step
 * is pressed, so Press can count on a rating being there.
 */
using Mirevo.Activities.Surveys;

namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>A statement, and five steps from no to yes.</summary>
public sealed class QuestionnaireLikertDialogUI : EvaluationDialog<QuestionnaireLikertData, int>
{
    private const int Steps = 5;

    private RatingScale _scale = null!;

    protected override void BuildContent()
    {
        this.AddChild<Box>().Sized(height: Space.Large);
        _scale = this.AddChild<RatingScale>();
    }

    protected override void Fill()
    {
        PopulateHeader(Data);
        Button.IsInteractable = false;
        _scale.Populate(1, Steps);
        // The handler stores the rating itself; a later press replaces it.
        _scale.Pressed.Add(rating =>
        {
            _scale.Rating = rating;
            Button.IsInteractable = true;
        });
    }

    protected override void Press() => Continue(_scale.Rating!.Value);
}
