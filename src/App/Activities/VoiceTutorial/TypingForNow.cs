using Mirevo.Engine;

namespace Mirevo.Activities.VoiceTutorial;

/// <summary>The learner types in place of speaking until the unit is over, when the scene is built anew.</summary>
public sealed class TypingForNow : Component
{
    /// <summary>Whoever begins a part anew may speak again.</summary>
    public static void End(World world)
    {
        foreach (var typing in world.Scenes.FindAll<TypingForNow>())
            typing.Enabled = false;
    }

    protected override void OnEnable() => Keys.VoiceAlternativeInput.Set(true);

    protected override void OnDisable() => Keys.VoiceAlternativeInput.Unset(Layer.Volatile);
}
