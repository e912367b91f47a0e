using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Reports values of the session's state as the result of an activity.</summary>
public sealed class PostActivityScoreEventNode : StepNode
{
    public ActivityEventsBank? ActivityEventsBank { get; set; }

    /// <summary>The entry of the bank that names the values.</summary>
    public string ActivityEventsID { get; set; } = "";

    public override IEnumerable<string> Problems => ActivityEventsBank?.GetPayload(ActivityEventsID) is null
        ? [$"its activityEventsBank has no \"{ActivityEventsID}\""]
        : [];

    public override void OnEnter()
    {
        base.OnEnter();
        var session = ScenarioManager.Instance?.CurrentSession;
        string[] states = ActivityEventsBank?.GetPayload(ActivityEventsID)?.States ?? [];
        var results = states.Select(key => new ActivityResult(key, session?.GetState(key)));
        ReportingManager.Post(Verbs.Scored, ActivityEventsID, new ActivityScoreEvent([.. results]));
        OnExit("exit");
    }
}
