namespace Mirevo.Activities.VoiceTutorial;

/// <summary>The learner types in place of speaking until the unit is over, when the scene is built anew.</summary>
internal sealed class TypingForNow : Component
{
    protected override void OnEnable() => Keys.VoiceAlternativeInput.Set(true);

    protected override void OnDisable() => Keys.VoiceAlternativeInput.Unset(Layer.Volatile);
}
