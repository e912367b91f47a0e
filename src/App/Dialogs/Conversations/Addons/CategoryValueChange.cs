namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>What an answer of a category counts.</summary>
public sealed record CategoryValueChange(string Category, int ValueChange);
