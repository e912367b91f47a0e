namespace Mirevo.Core.Launching;

/// <summary>What the application was started with.</summary>
public sealed record LaunchContext
{
    /// <summary>The process arguments, without the program.</summary>
    public IReadOnlyList<string> Arguments { get; init; } = [];

    /// <summary>The value of an argument such as "deploymentOption=school"; of several the last one counts.</summary>
    public string? Find(string name) => Arguments
        .LastOrDefault(argument => argument.StartsWith($"{name}=", StringComparison.Ordinal))?[(name.Length + 1)..];
}
