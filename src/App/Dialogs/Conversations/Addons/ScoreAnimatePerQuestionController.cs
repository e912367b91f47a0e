/*
 * Sets the trigger for right or wrong on the animator found under the question's id; without a
 * screen or such a cell nothing happens.
 */
using Mirevo.SceneStaging.Screens;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Each question has a cell, with its id.</summary>
public sealed class ScoreAnimatePerQuestionController : ScoreAnimateAddon
{
    private TVAnimationMaster? Screen => World.Scenes.Find<TVAnimationMaster>();

    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly) =>
        Screen?.FindAnimator(questionId)?.SetTrigger(TriggerFor(answeredCorrectly));
}
