namespace Mirevo.StepGraph.Files;

/// <summary>Something wrong in an authored file.</summary>
public sealed record ContentFault(string File, int Line, string Text)
{
    public override string ToString() => $"{File}:{Line}: {Text}";
}

/// <summary>Authored content cannot be used; the message lists every fault.</summary>
public sealed class ContentException(IEnumerable<ContentFault> faults) : Exception(string.Join('\n', faults));
