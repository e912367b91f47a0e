using Mirevo.Sessions;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;

namespace Mirevo.StartUp;

/// <summary>Answers an agreement for the learner, who has told a popup, for instance.</summary>
public sealed class SetAgreementNode : StepNode
{
    public string AgreementKey { get; set; } = "";

    public bool State { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        Agreement.KeepAnswer(AgreementKey, State);
        if (State && ScenarioManager.Instance?.CurrentSession is not null)
            ReportingManager.Handler.PostEvent(Verbs.Accepted, AgreementKey, "", null, null);
        OnExit("exit");
    }
}
