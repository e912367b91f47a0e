namespace Mirevo.Core.Content;

/// <param name="File">Path below the content folder.</param>
/// <param name="Line">From 1; 0 for the whole file.</param>
public sealed record ContentFault(string File, int Line, string Text)
{
    public override string ToString() => Line > 0 ? $"{File}:{Line}: {Text}" : $"{File}: {Text}";
}
