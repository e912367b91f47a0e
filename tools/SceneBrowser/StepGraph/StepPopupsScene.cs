/*
 * Tries popups in their variants: plain questions, cards, a countdown, a selection to confirm,
 * pictures and long text. Each step only describes a node, which the inherited Show plays in a
 * loop. The language steps change the texts and reload the popup that is open.
 */
using Mirevo.Core.Texts;
using Mirevo.Popups;
using Mirevo.SceneBrowser.UI;

namespace Mirevo.SceneBrowser.StepGraph;

public sealed class StepPopupsScene : StepPopupScene
{
    /// <summary>
    /// Button ids, not labels. Each needs a text such as "topics/weather" in StepPopupsTexts.
    /// </summary>
    private static readonly string[] _topics = ["weather", "work", "family", "sports"];

    public override string Name => "step-popups";

    public override string About => "Popups that authors fill by data, each leading to itself again.";

    /// <summary>
    /// "Cards" has the four topics and "no", five buttons in all, and ApartID names the last of
    /// them. "Pictures" takes its images from the "units" pack that the base class mounts, and
    /// "text:long" points to the entry "long/text" rather than "topics/text".
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Question", () => Show(new GenericPopup { Prefab = new GenericPopupTemplate(), Buttons = ["no", "yes"] })),
        new("Cards", () => Show(new GenericPopup
        {
            Prefab = new GenericPopupTemplate
            {
                AsCards = true, RemembersButtons = true, HasRandomButton = true, ApartID = "no",
            },
            Buttons = [.. _topics, "no"],
        })),
        new("Countdown", () => Show(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { Countdown = 5, Celebrates = true },
            ClickToContinue = true,
        })),
        new("Options", () => Show(new SelectAndConfirmPopupNode
        {
            Prefab = new SelectAndConfirmTemplate(), Buttons = [.. _topics], HasNoSelectionButton = true,
        })),
        new("Pictures", () => Show(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { Width = 480, MoreTexts = ["hint"] },
            Buttons = ["no", "yes"],
            Images = [new("units", "first-minute/picture.jpg"), new("units", "active-listening/picture.jpg")],
        })),
        new("Long text", () => Show(new GenericPopup
        {
            Prefab = new GenericPopupTemplate(), Buttons = ["yes"], SpecificTranslationID = ["text:long"],
        })),
        new("Arabic", () => SwitchLanguage("ar", GalleryTexts.Arabic)),
        new("English", () => SwitchLanguage("en", GalleryTexts.English)),
    ];

    private void SwitchLanguage(string code, GalleryTexts texts)
    {
        // The popup's texts and those of the gallery are switched separately, and both before the
        // reload, which builds the popup again from what is current.
        Localisation.SetLanguage(code);
        SwitchTo(texts);
        Sequencer.ReloadCurrentSequence();
    }
}
