using Mirevo.Sessions;

namespace Mirevo.Popups;

/// <summary>Words that stand in a popup's text only while the session says so.</summary>
public sealed record GPConditionalLocalisation
{
    /// <summary>A key of the session's state. It also marks the place in the text, and names the term of the words.</summary>
    public required string State { get; init; }

    /// <summary>What the state has to be.</summary>
    public required string Value { get; init; }

    public string Apply(string text, PopupSequence popup)
    {
        bool holds = ScenarioManager.Instance?.CurrentSession?.GetState(State) == Value;
        return text.Replace(State, holds ? popup.GetLabel(State) : "", StringComparison.Ordinal);
    }
}
