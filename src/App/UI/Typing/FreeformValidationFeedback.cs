/*
 * Holds localisation keys rather than shown text: the form looks each one up when it needs it, and
 * its SetUpFreeformValidationFeedback puts these defaults back wherever it is given an empty term.
 */
namespace Mirevo.UI.Typing;

/// <summary>The terms of what a typed answer's form says.</summary>
public sealed record FreeformValidationFeedback
{
    public string DefaultTitle { get; init; } = "dialog/voiceAltInput/panel/default";

    public string EmptyWarning { get; init; } = "dialog/voiceAltInput/panel/emptyWarning";

    public string InvalidInput { get; init; } = "dialog/voiceAltInput/panel/invalidInput";

    public string PlaceholderText { get; init; } = "dialog/voiceAltInput/panel/placeHolderText";

    public string InvalidInputTitle { get; init; } = "dialog/voiceAltInput/invalidInput/title";

    public string InvalidInputDescription { get; init; } = "dialog/voiceAltInput/invalidInput/description";
}
