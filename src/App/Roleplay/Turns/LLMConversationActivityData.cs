using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Roleplay.Turns;

/// <summary>What every activity of a free talk works with.</summary>
public abstract record LLMConversationActivityData(LLMConversationSequence Talk) : ActivityData
{
    public override bool IsValid() => Talk.Exists();
}

/// <param name="LabelKey">What the learner reads while they wait.</param>
public sealed record LLMConversationApiCallConfig(LLMConversationSequence Talk, string LabelKey) : LLMConversationActivityData(Talk)
{
    /// <summary>The talk begins with it.</summary>
    public bool Opens { get; init; }

    /// <summary>The learner wants help, and no answer.</summary>
    public bool AsksForTips { get; init; }

    /// <summary>Null if the other side begins.</summary>
    public string? UserFirstMessage { get; init; }
}

/// <param name="IsFromInitRequest">The reply is the first one.</param>
public sealed record LLMConversationDynamicPlayerConfig(LLMConversationSequence Talk, bool IsFromInitRequest) : LLMConversationActivityData(Talk);

/// <param name="Retry">Nothing was understood the last time.</param>
public sealed record LLMConversationRecordConfig(LLMConversationSequence Talk, bool Retry) : LLMConversationActivityData(Talk);

public sealed record LLMConversationHelpScreenConfig(LLMConversationSequence Talk, IReadOnlyList<HelpTip> Tips) : LLMConversationActivityData(Talk);

public enum ScriptType
{
    Intro,
    Termination,
    Exit,
}

public sealed record LLMConversationScriptPlayerConfig(LLMConversationSequence Talk, ScriptType ScriptType) : LLMConversationActivityData(Talk)
{
    /// <summary>Null for a talk without such lines.</summary>
    public Script? Script => ScriptType switch
    {
        ScriptType.Intro => Talk.IntroScript,
        ScriptType.Termination => Talk.TerminationScript,
        _ => Talk.ExitScript,
    };
}
