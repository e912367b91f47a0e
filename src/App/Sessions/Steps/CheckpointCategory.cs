namespace Mirevo.Sessions.Steps;

/// <summary>What the learner does from a checkpoint on; menus show an icon for it.</summary>
public enum CheckpointCategory
{
    Generic,
    Conversation,
    BodyLanguage,
    Monologue,
    Observation,
    Reflection,
}
