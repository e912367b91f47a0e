using Mirevo.Engine.Packs;
using Mirevo.StepGraph;

namespace Mirevo.Popups;

/// <summary>Shows a popup and goes on as the learner answers it. The template says how it looks, the node what it says.</summary>
public abstract class PopupNode : StepNode
{
    public required StepTemplate Prefab { get; set; }

    /// <summary>The term above those of all texts. Placeholders stand for the state of the session.</summary>
    public string TranslationID { get; set; } = "";

    /// <summary>Other terms for single texts, such as "title:exercises/first".</summary>
    public List<string> SpecificTranslationID { get; set; } = [];

    /// <summary>The texts for a headset are others.</summary>
    public bool DeviceSpecificText { get; set; }

    /// <summary>Pictures above the texts, such as "hello.jpg" in the unit's own folder.</summary>
    public List<AssetReference> Images { get; set; } = [];

    /// <summary>Each names the term of its label. Its port is "buttons" with its number, from 0.</summary>
    public List<string> Buttons { get; set; } = [];

    public override IEnumerable<string> Outputs =>
        Buttons.Select(static (_, number) => PopupSequence.PortOf(number)).Union(Prefab.Ports);

    public override IEnumerable<string> Terms => Buttons.Select(button => $"{TranslationID}/{button}");

    public override IEnumerable<string> Problems => Template.IsInstanceOfType(Prefab)
        ? []
        : [$"its prefab has to be \"{Template.Name.Replace("Template", "", StringComparison.Ordinal)}\""];

    /// <summary>The kind that fits this step.</summary>
    protected abstract Type Template { get; }

    /// <summary>Set up the rest of the sequence in the same call.</summary>
    /// <returns>Null if the template is made for another kind of step.</returns>
    protected T? ShowPopup<T>() where T : PopupSequence
    {
        var sequence = InstantiatePrefabObj<Sequence>(Prefab);
        if (sequence is not T popup)
        {
            if (sequence is not null)
                Halt($"needs another template than {Prefab.GetType().Name}.");
            return null;
        }
        popup.LocalisationID = PopupSequence.FillIn(TranslationID);
        popup.SpecificTranslationsID = [.. SpecificTranslationID.Select(PopupSequence.FillIn)];
        popup.DeviceSpecificText = DeviceSpecificText;
        popup.Images = Images;
        popup.ButtonIDs = Buttons;
        return popup;
    }
}
