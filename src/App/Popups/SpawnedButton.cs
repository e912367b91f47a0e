namespace Mirevo.Popups;

/// <param name="Number">Place of the id among all of the popup, also of those without a label.</param>
public sealed record SpawnedButton(int Number, string ID, Button Button);
