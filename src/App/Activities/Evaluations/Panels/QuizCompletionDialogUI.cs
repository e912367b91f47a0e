/*
 * Works out the score of a quiz when the panel is filled, shows it with a message for passed or
 * failed, and hands it back when the button is pressed. Whether the learner goes on or starts
 * again is not decided here: only the button's text differs.
 */
using Mirevo.Voice.Sounds;

namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>Tells how much was right, and leads on or back to the start.</summary>
public sealed class QuizCompletionDialogUI : EvaluationDialog<QuizCompletionData, float>
{
    private const string Terms = "dialog/quiz/completion";

    /// <summary>
    /// Kept from Fill, so that Press hands back the very score that was shown.
    /// </summary>
    private float _score;
    private Text _finalScore = null!;
    private Text _finalMessage = null!;

    protected override void BuildContent()
    {
        _finalScore = this.AddText("", TypeStyle.Number);
        _finalMessage = this.AddText("");
    }

    protected override void Fill()
    {
        PopulateHeader(Data with { Title = Localisation.GetText($"{Terms}/title") });
        _score = Data.Results.CalculateResults();
        bool hasPassed = Data.Results.HavePassed;
        _finalScore.Value = Localisation.WritePercent(_score);
        _finalScore.Colour = hasPassed ? Palette.Positive : Palette.Warning;
        _finalMessage.Value = hasPassed ? Data.PassedMessage : Data.FailedMessage;
        // The message can be empty, for example when the quiz has a pass mark of 0; then it takes
        // no room.
        _finalMessage.Object.ActiveSelf = _finalMessage.Value.Length > 0;
        Button.Label.Value = Localisation.GetText(hasPassed ? $"{Terms}/finishButton" : $"{Terms}/retryButton");
        if (hasPassed)
            AudioController.Instance?.PlayUI(UISounds.AchievementMinor);
    }

    protected override void Press() => Continue(_score);
}
