using Mirevo.SceneStaging.Screens;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Lets the light of the answer's category flash on a screen.</summary>
public sealed class TrafficLightConversationAddon : ConversationAddon
{
    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly) =>
        TVAnimationMaster.FindOnScreens(category)?.SetTrigger("pulse");
}
