using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.SceneBrowser.Popups;
using Mirevo.SceneBrowser.UI;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Popups;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.StepGraph;

public sealed class StepPopupsScene : PopupScene
{
    private static readonly string[] _topics = ["weather", "work", "family", "sports"];

    private StepSequencer _sequencer = null!;

    public override string Name => "step-popups";

    public override string About => "Popups that authors fill by data, each leading to itself again.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Question", () => Show(new GenericPopup { Prefab = new GenericPopupTemplate(), Buttons = ["no", "yes"] })),
        new("Cards", () => Show(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { AsCards = true, RemembersButtons = true, HasRandomButton = true },
            Buttons = [.. _topics],
        })),
        new("Countdown", () => Show(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { Countdown = 5, Celebrates = true },
            ClickToContinue = true,
        })),
        new("Conversation", () => Show(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { AsCards = true, Voice = GenericPopupTemplate.VoiceAnswer.Conversation },
            Buttons = ["correct", "incorrect"],
        })),
        new("Well said", static () => World.Current.Scenes.FindAll<Button>()[0].OnSubmit()),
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

    protected override void BuildPopups(SceneObject managers)
    {
        managers.World.Services.Get<ContentPacks>().Mount("units", ContentFolder.PathOf("units"));
        Localisation.LoadLocalisationFromScenario(StepPopupsTexts.Source);
        var stage = new SceneObject("Screen").Add<Canvas>().AddChild<DialogStage>().Fill();
        var steps = new SceneObject("Steps", stage.Object);
        steps.Add<Box>().Fill();
        _sequencer = steps.Add<StepSequencer>();
        Steps[0].Run();
    }

    private void SwitchLanguage(string code, GalleryTexts texts)
    {
        Localisation.SetLanguage(code);
        SwitchTo(texts);
        _sequencer.ReloadCurrentSequence();
    }

    private void Show(PopupNode node)
    {
        node.TranslationID = "topics";
        var graph = new MVNodeGraph("Popup");
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("popup", node));
        foreach (string port in node.Outputs.Append("exit"))
            graph.Connect(node, port, node, node.Inputs.Last());
        _sequencer.AbortCurrentSequence();
        _sequencer.ClearStackAndPlay(graph, "");
    }
}
