using Mirevo.UI.Lists;

namespace Mirevo.Popups;

/// <summary>Fills the texts of a popup. Those without a term are hidden.</summary>
public sealed class GPTextHandler : Component
{
    /// <summary>The text components, by the names of their terms.</summary>
    public required IReadOnlyDictionary<string, Component> TextFields { get; init; }

    public IReadOnlyList<GPConditionalLocalisation> ConditionalLocalisations { get; init; } = [];

    protected override void OnStart()
    {
        var popup = Object.Get<PopupSequence>();
        foreach (var (part, field) in TextFields)
        {
            string text = popup.GetText(part);
            foreach (var condition in ConditionalLocalisations)
                text = condition.Apply(text, popup);
            Show(field, text);
        }
    }

    private static void Show(Component field, string text)
    {
        field.Object.ActiveSelf = text.Length > 0;
        if (field is LinkedTextPages pages)
            pages.SetText(text);
        else
            ((Text)field).Value = text;
    }
}
