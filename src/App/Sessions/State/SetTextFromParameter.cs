namespace Mirevo.Sessions.State;

/// <summary>Fills the text on its object when that comes, with a value as <see cref="Parameters"/> finds it.</summary>
public sealed class SetTextFromParameter : Component
{
    public required string ParameterKey { get; init; }

    protected override void OnStart() => Object.Get<Text>().Value = Parameters.Get(ParameterKey) ?? "";
}
