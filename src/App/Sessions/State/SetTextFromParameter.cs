namespace Mirevo.Sessions.State;

/// <summary>Writes a value into the text on its object when that comes: of the session's state, or of settings with "config." before the key.</summary>
public sealed class SetTextFromParameter : Component
{
    public required string ParameterKey { get; init; }

    protected override void OnStart() => Object.Get<Text>().Value = Parameters.Get(ParameterKey) ?? "";
}
