using System.Collections;
using Mirevo.Analysis.Reports;
using Mirevo.LanguageModel;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Roleplay.Turns;

/// <summary>One activity of a free talk. Before it ends it asks the sequence for the next one, also when something failed.</summary>
public abstract class TalkHandler<T> : ActivityHandler<T> where T : LLMConversationActivityData
{
    protected LLMConversationSequence Talk => Data.Talk;

    protected LLMConversationUI UI => Talk.UI;

    protected static RoleplayState Said => RoleplayState.Current;

    public sealed override async Task Run()
    {
        await base.Run();
        EventsManager.Subscribe<ActivityEvent>(ProcessEvents);
        var work = StartRoutine(WorkCR());
        await work;
        if (work.HasFailed && this.Exists())
            GiveUp();
        if (this.Exists())
            State = ActivityState.Done;
    }

    protected abstract IEnumerator WorkCR();

    /// <summary>Leads the learner on after a failure that is in the log.</summary>
    protected abstract void GiveUp();

    /// <summary>The learner pressed something on the strip.</summary>
    protected virtual void ProcessEvents(ActivityEvent happening)
    {
        if (happening.Activity == LearnerActivity.LLMConversationReportClicked)
            LLMReportManager.Ask(Said.Messages.LastOrDefault(static message => message.IsSpoken)?.Content ?? "", ReportManager.Instance?.CurrentReport?.Id);
    }

    protected override void OnDestroy()
    {
        EventsManager.Unsubscribe<ActivityEvent>(ProcessEvents);
        base.OnDestroy();
    }
}
