namespace Mirevo.Engine.Packs;

/// <summary>A pack or something in it cannot be used; the message names it.</summary>
public sealed class PackException(string message) : Exception(message);
