/*
 * Opens a quiz or a questionnaire with its title and description, and hands back an empty string,
 * as there is nothing to answer.
 */
using Mirevo.Engine.Timing;

namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>Tells what comes. Its words appear once the panel has its size.</summary>
public sealed class IntroductionDialogUI : EvaluationDialog<IntroductionData, string>
{
    private const float FadeSeconds = 0.5f;

    protected override void Fill()
    {
        PopulateHeader(Data, isDescriptionLiteral: true);
        var content = Object.Children.Select(static part => part.GetOrAdd<Group>()).ToList();
        // The tween waits 0.5 s, so the parts are hidden by hand first; they are fully visible
        // after 1 s.
        SetOpacity(0);
        Tween.Float(0, 1, FadeSeconds, SetOpacity).Delay(FadeSeconds).Unscaled().For(this);

        void SetOpacity(float share) => content.ForEach(part => part.Opacity = share);
    }

    protected override void Press() => Continue("");
}
