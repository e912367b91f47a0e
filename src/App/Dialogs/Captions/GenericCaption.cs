namespace Mirevo.Dialogs.Captions;

/// <summary>A caption that nobody speaks.</summary>
/// <param name="Duration">Seconds.</param>
public sealed record GenericCaption(string LocalisationID, float Duration = 2);
