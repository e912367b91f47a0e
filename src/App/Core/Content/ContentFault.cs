namespace Mirevo.Core.Content;

/// <summary>Something wrong in an authored file.</summary>
/// <param name="Line">From 1; 0 for the file as a whole.</param>
public sealed record ContentFault(string File, int Line, string Text)
{
    public override string ToString() => Line > 0 ? $"{File}:{Line}: {Text}" : $"{File}: {Text}";
}

/// <summary>Authored content cannot be used; the message lists every fault.</summary>
public sealed class ContentException(IEnumerable<ContentFault> faults) : Exception(string.Join('\n', faults));
