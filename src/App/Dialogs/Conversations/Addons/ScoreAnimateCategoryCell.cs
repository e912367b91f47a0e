using Mirevo.SceneStaging.Screens;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Each category of answers to a question has a cell, such as "question1/example".</summary>
public sealed class ScoreAnimateCategoryCell : ScoreAnimateAddon
{
    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly) =>
        TVAnimationMaster.FindOnScreens($"{questionId}/{category}")?.SetTrigger(TriggerFor(answeredCorrectly));
}
