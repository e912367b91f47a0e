using Mirevo.SceneStaging.Screens;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Each try at a question has a cell, such as "question1/2".</summary>
public sealed class ScoreAnimateTableCell : ScoreAnimateAddon
{
    private string _currentQuestionID = "";
    private int _userAttemptCount;

    /// <summary>Off, all tries share the cell of the question.</summary>
    public bool UseAttempts { get; set; } = true;

    private TVAnimationMaster? Screen => World.Scenes.Find<TVAnimationMaster>();

    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly)
    {
        _userAttemptCount = questionId == _currentQuestionID ? _userAttemptCount + 1 : 1;
        _currentQuestionID = questionId;
        string cell = UseAttempts ? $"{questionId}/{_userAttemptCount}" : questionId;
        Screen?.FindAnimator(cell)?.SetTrigger(TriggerFor(answeredCorrectly));
    }
}
