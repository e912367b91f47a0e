using Mirevo.SceneStaging.Screens;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>After a right answer, tells the cells of the other answers to that question.</summary>
public sealed class ScoreAnimateOtherAnswersOnCorrect : ConversationAddon
{
    public string OtherAnswerTrigger { get; set; } = "other";

    /// <summary>All that the table has.</summary>
    public List<string> AnswerCategories { get; set; } = [];

    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly)
    {
        if (!answeredCorrectly)
            return;
        foreach (string other in AnswerCategories.Where(other => other != category))
            TVAnimationMaster.FindOnScreens($"{questionId}/{other}")?.SetTrigger(OtherAnswerTrigger);
    }
}
