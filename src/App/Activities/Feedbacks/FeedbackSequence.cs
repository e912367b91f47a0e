/*
 * Runs one feedback question from start to end: it looks up the texts, fills the dialog, waits
 * until the dialog has run, then posts the ticked options as a learning event.
 */
using System.Collections;
using Mirevo.Activities.Evaluations;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Feedbacks;

public sealed class FeedbackSequence : Sequence
{
    public Feedback? FeedbackSetup { get; set; }

    public required FeedbackUI DialogUI { get; init; }

    protected override IEnumerator TimelineCR()
    {
        // Without a setup the step ends at once, with no dialog and no event.
        if (FeedbackSetup is not { } setup)
            yield break;
        string terms = $"feedback/{setup.ID}";
        string question = Localisation.GetText($"{terms}/question");
        DialogUI.Fill(
            setup,
            Localisation.GetText($"{terms}/header"),
            question,
            setup.OptionsIDs.Select(id => new EvaluationOption { ID = id, Text = Localisation.GetText($"{terms}/{id}") }));
        yield return DialogUI.RunCR();
        AppSettings.HardPauseAllowed = false;
        // Read only after the dialog has run; the spread in the next statement evaluates it.
        var responses = DialogUI.Chosen.Select(static option => new FeedbackedResponse(option.ID, option.Text));
        ReportingManager.Post(Verbs.Feedbacked, setup.ID, new FeedbackedEvent(setup.ID, question, [.. responses]));
    }
}
