using Mirevo.Controls;

namespace Mirevo.Menus.Behaviours;

/// <summary>Shows a term in the learner's language, anew each time its panel opens.</summary>
public sealed class LocaliseTextLabel : Component
{
    public required string LocalisationID { get; init; }

    /// <summary>A term without a text shows nothing; otherwise it shows its name.</summary>
    public bool AllowEmpty { get; init; }

    /// <summary>The button around the text can be pressed by saying it.</summary>
    public bool IsButtonText { get; init; }

    protected override void OnEnable()
    {
        string text = Localisation.GetText(LocalisationID, AllowEmpty);
        Object.Get<Text>().Value = text;
        if (IsButtonText)
            Object.FindInParents<Button>()?.Object.GetOrAdd<MVButton>().UpdateSpeechKey(text);
    }
}
