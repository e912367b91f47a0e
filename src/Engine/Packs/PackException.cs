namespace Mirevo.Engine.Packs;

/// <summary>A pack or something in it cannot be used; the message names it.</summary>
/// <param name="file">The full path of the file that could not be read. Why is told by the inner exception.</param>
public sealed class PackException(string message, string? file = null, Exception? inner = null) : Exception(message, inner)
{
    public string? File => file;
}
