using Mirevo.App.Tests.StepGraph;
using Mirevo.App.Tests.UI;
using Mirevo.Popups;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.App.Tests.Popups;

/// <summary>A popup whose ports each lead to a step that waits and bears the port's name.</summary>
public sealed class PopupStep : IDisposable
{
    private readonly PopupApp _app = new();
    private readonly TermSource _terms = new("popups");
    private readonly StepSequencer _sequencer;

    public PopupStep()
    {
        var steps = _app.Screen.AddChild<DialogStage>().Fill().AddChild<Box>("Steps").Fill().Object;
        _sequencer = steps.Add<StepSequencer>();
        steps.Add<ScenarioManager>().CurrentSession = Session;
        Localisation.LoadLocalisationFromScenario(_terms);
    }

    public TestApp App => _app.App;

    public Session Session { get; } = new() { ScenarioID = "unit" };

    /// <summary>The step that the popup led to, or "popup" while it shows.</summary>
    public string? CurrentStep => _sequencer.CurrentStep?.Name;

    public DialogUI Popup => App.World.Scenes.FindAll<DialogUI>().Single();

    public IEnumerable<string> Texts => App.World.Scenes.FindAll<Text>().Select(static text => text.Value);

    public Button Find(string label) => App.World.Scenes.FindAll<Button>().First(button => button.Label.Value == label);

    /// <summary>Sets a text below the popup's term. Buttons say their ids unless told otherwise.</summary>
    public void Say(string part, string text) => _terms.Add("en", [new($"popup/{part}", text)]);

    /// <summary>Plays the step with texts of the test's own, until its popup is open.</summary>
    public void Enter(PopupNode node)
    {
        node.TranslationID = "popup";
        foreach (string id in (string[])[.. node.Buttons, "exit", "random", "confirm", "noSelection"])
        {
            if (!_terms.Has($"popup/{id}"))
                Say(id, id);
        }
        Play(node);
    }

    public void Play(StepNode node)
    {
        var graph = new MVNodeGraph("unit");
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("popup", node));
        foreach (string port in node.Outputs.Append("exit").Distinct())
        {
            var next = graph.Add(port, new WaitingStep());
            graph.Connect(node, port, next);
            graph.Connect(next, "exit", node, node.Inputs.Last());
        }
        _sequencer.ClearStackAndPlay(graph, "");
        App.Run(1);
    }

    /// <summary>Comes back to the popup from where it led.</summary>
    public void Return(float seconds = 1)
    {
        _sequencer.CurrentStep!.OnExit("exit");
        App.Run(seconds);
    }

    public void Click(string label) => _app.Click(label);

    public void Dispose() => _app.Dispose();
}
