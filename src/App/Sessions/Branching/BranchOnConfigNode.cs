using Mirevo.StepGraph.Nodes;

namespace Mirevo.Sessions.Branching;

/// <summary>Looks at a setting.</summary>
public sealed class BranchOnConfigNode : TwoWayNode
{
    public enum ConditionType
    {
        Equals,
        NotEquals,

        /// <summary>True if the setting is there, whatever it says: the name is older than its meaning.</summary>
        IsEmpty,
        Boolean,
    }

    public string ConfigKey { get; set; } = "";

    public ConditionType Condition { get; set; }

    public string TestValue { get; set; } = "";

    protected override bool Decide() => Condition switch
    {
        ConditionType.Equals => ConfigManager.Get(ConfigKey) == TestValue,
        ConditionType.NotEquals => ConfigManager.Get(ConfigKey) != TestValue,
        ConditionType.IsEmpty => ConfigManager.Get(ConfigKey) is not null,
        _ => ConfigManager.GetBool(ConfigKey),
    };
}
