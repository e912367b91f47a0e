using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Steps;

/// <summary>Writes down turn by turn what was said, and reports it in one piece.</summary>
public sealed class TranscriptResultNode : StepNode
{
    public enum NodeProcess
    {
        Create,
        Add,
        SendEvent,
    }

    /// <summary>Names what is written. May hold placeholders.</summary>
    public string ID { get; set; } = "";

    public NodeProcess Process { get; set; }

    /// <summary>The key of the state with who spoke.</summary>
    public string SpeakerState { get; set; } = "";

    /// <summary>The key of the state with what they said.</summary>
    public string TranscriptState { get; set; } = "";

    public override void OnEnter()
    {
        base.OnEnter();
        Work(ResultStorage.Current, StateManagement.GetStateString(ID), ScenarioManager.Instance?.CurrentSession);
        OnExit("exit");
    }

    private void Work(ResultStorage results, string id, Session? session)
    {
        if (Process == NodeProcess.Create)
        {
            results.UpdateResult(new ChatResult(id, ResultType.Chat)); // A second go is judged by itself.
            session?.SetState(ResultStorage.StateOf(id), null);
            return;
        }
        if (results.GetResultById(id) is not ChatResult talk)
            return;
        if (Process == NodeProcess.Add)
        {
            talk.Chat.Add(new TranscriptPart(session?.GetState(SpeakerState) ?? "", session?.GetState(TranscriptState) ?? ""));
            session?.SetState(ResultStorage.StateOf(id), JsonConvert.SerializeObject(talk.Chat));
        }
        else
        {
            ReportingManager.Handler.PostEvent(Verbs.Posted, talk.Type, JsonConvert.SerializeObject(talk), session?.GetState("CUSTOMISATION_ID"), null);
        }
    }
}
