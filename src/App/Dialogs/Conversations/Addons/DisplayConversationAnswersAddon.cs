using Mirevo.SceneStaging.Screens;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Plays an animation for each answer on the screen in the room: the question's id, with "_wrong" behind it if it was.</summary>
public sealed class DisplayConversationAnswersAddon : ConversationAddon
{
    private const string ResetAnimation = "reset";

    private TVAnimationMaster? Screen => World.Scenes.Find<TVAnimationMaster>();

    protected override void OnStart()
    {
        base.OnStart();
        ConversationSequence.OnConversationStarted += Reset;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ConversationSequence.OnConversationStarted -= Reset;
    }

    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly) =>
        Screen?.StartAnimation(answeredCorrectly ? questionId : $"{questionId}_wrong");

    private void Reset() => Screen?.StartAnimation(ResetAnimation);
}
