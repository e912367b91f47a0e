using Mirevo.Core.Errors;

namespace Mirevo.StepGraph;

/// <summary>
/// A step: it does its work when it is entered, and ends when it is left through one of its ports. What it starts and
/// does not wait for reports to <see cref="Visit"/>.
/// </summary>
public abstract class StepNode : MVNode
{
    private SceneObject? _sequenceObject;

    public override IEnumerable<string> Inputs => ["enter"];

    public override IEnumerable<string> Outputs => ["exit"];

    public override IEnumerable<string> OptionalOutputs => ["exit", "skip"];

    /// <summary>The port through which it was entered last.</summary>
    public string InputPortName { get; internal set; } = "";

    /// <summary>This stay at the node, for what comes later than the call that entered it.</summary>
    protected StepVisit Visit => Graph.Visit!;

    protected StepSequencer Sequencer => Graph.Sequencer!;

    private Sequence? Sequence => _sequenceObject.Exists() ? _sequenceObject.Find<Sequence>() : null;

    /// <summary>Node kinds do their work here, after this.</summary>
    public virtual void OnEnter()
    {
        Graph.Current = this;
        MVLogger.Log($"User entered node {Name}", LogClassification.Step);
        DashboardReporter.SetUserMetadata("NODE_ID", Name);
    }

    /// <summary>Leaves through an output port. Some node kinds choose another one.</summary>
    public virtual void OnExit(string preferredExitPort) => LeaveThrough(preferredExitPort);

    /// <summary>Enters the step before this one again.</summary>
    public virtual void OnBack() => LeaveThrough("enter");

    public virtual void OnSkip() => LeaveThrough(FindLink("skip") is null ? "exit" : "skip");

    /// <summary>Asks the sequence to skip.</summary>
    public void SendInterrupt() => Sequence?.RequestSkip();

    public bool CanInterrupt() => Sequence?.AllowUserSkip() ?? false;

    /// <summary>Makes the step's objects, which go when the node is left. Set the sequence up in the same call.</summary>
    /// <returns>Null if the template has no such component; without any sequence the graph stops here.</returns>
    protected T? InstantiatePrefabObj<T>(StepTemplate? prefab) where T : class
    {
        if (prefab is null)
        {
            Halt("has no template.");
            return null;
        }
        _sequenceObject = prefab.Instantiate(Sequencer.Object);
        if (Sequence is not { } sequence)
        {
            Halt("shows nothing: The sequence prefab could not be created - does it have a Sequence component on it?");
            return null;
        }
        sequence.NodeOwner = Visit;
        return _sequenceObject.Find<T>();
    }

    /// <summary>As <see cref="InstantiatePrefabObj"/>, with a template of the sequence bank.</summary>
    protected T? InstantiateSequenceFromBank<T>(string id) where T : class =>
        InstantiatePrefabObj<T>(StepTemplate.Find(id));

    /// <summary>Makes a sequence that needs no objects beside it.</summary>
    protected T InstantiateSequence<T>() where T : Sequence, new()
    {
        _sequenceObject = new SceneObject(typeof(T).Name, Sequencer.Object);
        return _sequenceObject.Add(new T { NodeOwner = Visit });
    }

    /// <summary>The graph cannot go on from here: the log says why, and the learner may leave.</summary>
    protected internal void Halt(string problem)
    {
        string text = $"Node {Name} in graph {Graph.Name} {problem}";
        MVLogger.Error("Steps", text);
        ErrorHandlingManager.Instance?.HandleError(ErrorConsts.STEP_CANNOT_GO_ON, text);
    }

    internal void WarnOfLateExit() => MVLogger.Warning(
        "Steps", $"Attempting to exit node: {Graph.Current?.Name} but expected to be in this: {Name}");

    private void LeaveThrough(string port)
    {
        if (Graph.Visit is not { IsOver: false } visit || visit.Node != this)
        {
            WarnOfLateExit();
            return;
        }
        _sequenceObject?.Destroy();
        _sequenceObject = null;
        if (FindLink(port) is { Other: StepNode next } link)
            Graph.Enter(next, link.OtherPort);
        else
            Halt($"port {port} isn't connected.");
    }
}
