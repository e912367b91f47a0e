/*
 * Shows the pages between logo and menu one by one, each in a small graph of its own. BuildParts
 * sets up the camera fade, the managers, a profile with a data sharing agreement and the
 * sequencer, then runs the first step. Each page step ends in Show, which adjusts the VR setting
 * and the headset to the page and plays start, page and end in a row.
 */
using Mirevo.Controls;
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.Sessions.Profiles;
using Mirevo.StartUp;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.StepGraph;

public sealed class StartUpScene : ApplicationScene
{
    private StepSequencer _sequencer = null!;

    public override string Name => "start-up";

    public override string About => "What learners see between the logo and the menu, a step at a time.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Logo", () => Show(new LogoTemplate())),
        new("Offline", () => Show(new InternetCheckTemplate())),
        new("Agreement", () => Show(new AgreementNode())),
        new("Class", () => Show(new AgreementNode { Source = AgreementNode.AgreementSource.Server })),
        new("Controllers", () => Show(new ControllerTutorialNode())),
        new("Get started", () => Show(new GetStartedNode())),
        new("German", static () => Localisation.SetLanguage("de")),
        new("French", static () => Localisation.SetLanguage("fr")),
        new("English", static () => Localisation.SetLanguage("en")),
    ];

    protected override void BuildParts(World world)
    {
        AddBackdrop();
        Camera.Main!.Object.Add<ScreenFade>();
        var managers = new SceneObject("Managers");
        managers.Add<NoVR_Input>();
        // The agreement is written into the profile here, before any page is shown.
        managers.Add<UserProfileManager>().UserProfile.UserSessionConfig.DataSharing = new DataSharing
        {
            EnableDataSharing = true,
            AgreementText = "Your coach looks at your answers before the next meeting.",
        };
        var stage = new SceneObject("Screen").Add<Canvas>().AddChild<DialogStage>().Fill();
        var steps = new SceneObject("Steps", stage.Object);
        steps.Add<Box>().Fill();
        _sequencer = steps.Add<StepSequencer>();
        Keys.VoiceRecognitionAllowed.Set(true, Layer.Volatile);
        // Stays off for all steps, which gives "Offline" its situation.
        AppSettings.Features.Internet = false;
        // Runs last, because Show needs the sequencer.
        Steps[0].Run();
    }

    /// <summary>
    /// Templates are not nodes, so they are wrapped in one; the call then goes to the overload for
    /// nodes.
    /// </summary>
    private void Show(StepTemplate template) => Show(new GenericStepNode { Prefab = template });

    private void Show(StepNode node)
    {
        // VR is on for the controller tutorial alone, and each call sets it anew, so going from
        // there to another page turns it off again.
        AppSettings.Features.VR = node is ControllerTutorialNode;
        // Null takes the simulated headset away after the tutorial.
        World.Current.Services.Get<InputState>().Headset = AppSettings.Features.VR ? new SimulatedHeadset() : null;
        var graph = new MVNodeGraph("Start");
        // A page that is done leads to this node, which does nothing, so the sequence rests there
        // instead of running out.
        var end = graph.Add("end", new GenericStepNode { Prefab = new DoNothingTemplate() });
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("step", node));
        graph.Connect(node, "exit", end);
        _sequencer.AbortCurrentSequence();
        _sequencer.ClearStackAndPlay(graph, "");
    }
}
