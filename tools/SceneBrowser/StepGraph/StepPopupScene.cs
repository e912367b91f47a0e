/*
 * Gives popup scenes a stage, a sequencer and texts, and a way to play a single popup over and
 * over. BuildPopups prepares these and runs the first step of the derived class. Show wires the
 * popup's outputs back to its own input, so any answer opens it again.
 */
using Mirevo.Core.Texts;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.Popups;
using Mirevo.SceneBrowser.Popups;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.StepGraph;

/// <summary>Shows popups that authors fill by data. Each leads to itself again.</summary>
public abstract class StepPopupScene : PopupScene
{
    protected StepSequencer Sequencer { get; private set; } = null!;

    protected override void BuildPopups(SceneObject managers)
    {
        managers.World.Services.Get<ContentPacks>().Mount("units", ContentFolder.PathOf("units"));
        Localisation.LoadLocalisationFromScenario(StepPopupsTexts.Source);
        var stage = new SceneObject("Screen").Add<Canvas>().AddChild<DialogStage>().Fill();
        var steps = new SceneObject("Steps", stage.Object);
        steps.Add<Box>().Fill();
        Sequencer = steps.Add<StepSequencer>();
        // Runs code of the derived class, so an override has to prepare what its first step needs
        // before it calls this method.
        Steps[0].Run();
    }

    protected void Show(PopupNode node)
    {
        // Matches the "topics/" prefix in StepPopupsTexts and replaces any id the caller has set.
        node.TranslationID = "topics";
        var graph = new MVNodeGraph("Popup");
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("popup", node));
        // "exit" is added to the node's own outputs, so that leaving without a choice also leads
        // back.
        foreach (string port in node.Outputs.Append("exit"))
            graph.Connect(node, port, node, node.Inputs.Last());
        Sequencer.AbortCurrentSequence();
        Sequencer.ClearStackAndPlay(graph, "");
    }
}
