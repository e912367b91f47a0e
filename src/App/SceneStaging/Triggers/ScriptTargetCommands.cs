namespace Mirevo.SceneStaging.Triggers;

/// <summary>Does something for each command that scripts send to its object.</summary>
public sealed class ScriptTargetCommands : ScriptTarget
{
    /// <summary>Empty for the name of the object.</summary>
    public string ScriptTargetID { get; init; } = "";

    /// <summary>A command may be there several times.</summary>
    public IReadOnlyList<StringEngineEventPair> Commands { get; init; } = [];

    public override string GetName() => ScriptTargetID.Length > 0 ? ScriptTargetID : base.GetName();

    public override void SetCommand(string command)
    {
        foreach (var pair in Commands.Where(pair => pair.Command == command))
            pair.EngineEvent();
    }
}

public sealed record StringEngineEventPair(string Command, Action EngineEvent);
