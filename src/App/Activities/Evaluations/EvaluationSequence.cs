/*
 * Loads the customisation that the content tracker has selected and plays it in one frame that
 * stays open throughout. TimelineCR fetches it behind a spinner, and PlayCR turns it into
 * activities and runs them on the machine until it stops. The end of a quiz comes back through
 * FinishQuiz, which reports the attempt and sets _needsRetry; PlayCR reads that flag once the
 * machine has stopped. A questionnaire reports straight through SendEvaluationEvent and so is
 * played once.
 */
using System.Collections;
using Mirevo.Backend.Client;
using Mirevo.Core.Errors;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Activities.Evaluations;

/// <summary>
/// Fetches a quiz or a questionnaire and plays it: an introduction, the questions, and what comes out. A failed quiz begins
/// again; each attempt is reported.
/// </summary>
public sealed class EvaluationSequence : Sequence
{
    private readonly ActivitiesMachine _activitiesMachine = new();
    private string _customisationID = "";
    /// <summary>
    /// Reset before each attempt and set by FinishQuiz. It must have its value before the machine
    /// stops, as the loop in PlayCR looks at it right then.
    /// </summary>
    private bool _needsRetry;

    public EvaluationType EvaluationType { get; set; }

    public required EvaluationFrame MainDialogUI { get; init; }

    protected override IEnumerator TimelineCR()
    {
        MainDialogUI.Show();
        // A missing selection becomes an empty id, which the fetch turns into an error for the
        // learner.
        _customisationID = ContentTracker.Current.SelectedCustomisationID ?? "";
        yield return Wait.Seconds(0.5f);
        yield return MainDialogUI.FadeSpinner(1);
        yield return Wait.Seconds(0.5f);
        var fetch = FetchEvaluationDataFromServer();
        yield return fetch;
        // Not waited for, so the spinner fades while the first panel is already on its way.
        MainDialogUI.FadeSpinner(0);
        // The task has finished by now, so taking the result does not block; an exception inside
        // it would be thrown here.
        if (fetch.GetAwaiter().GetResult() is not { } customisation)
            yield return Wait.While(static () => true); // The learner reads why, and leaves the unit from there.
        else
            yield return PlayCR(customisation);
        yield return MainDialogUI.HideCR();
    }

    protected override void OnDestroy() => _activitiesMachine.Dispose();

    /// <summary>
    /// Returns null in the type of the fetch, so that a failure can be reported and returned in one
    /// expression.
    /// </summary>
    private static EvaluationCustomisation? Fail(string code, string detail)
    {
        ErrorHandlingManager.Instance?.HandleError(code, detail);
        return null;
    }

    private IEnumerator PlayCR(EvaluationCustomisation customisation)
    {
        do
        {
            _needsRetry = false;
            // The activities are made anew for each attempt from the same customisation, so a
            // second try has a Quiz object of its own. The frame is the same one.
            _activitiesMachine.InitialiseMachine(MakeActivities(customisation), MainDialogUI.Object);
            _activitiesMachine.StartMachine();
            yield return Wait.While(() => _activitiesMachine.MachineRunning);
        }
        while (_needsRetry);
    }

    private IReadOnlyList<Activity> MakeActivities(EvaluationCustomisation customisation) => EvaluationType == EvaluationType.Quiz
        ? new Quiz(_customisationID, customisation, FinishQuiz).Activities
        : new Questionnaire(_customisationID, customisation, SendEvaluationEvent).Activities;

    private void FinishQuiz(QuizEventData result, bool hasPassed)
    {
        if (!hasPassed)
            MVLogger.Log("User failed the quiz. Send result and then restarting...");
        // Sent for passed and failed attempts alike; only the retry depends on the result.
        SendEvaluationEvent(result);
        _needsRetry = !hasPassed;
    }

    private void SendEvaluationEvent(EvaluationEventData answers)
    {
        // Written once, so the log and the backend get the same text.
        string json = answers.ToJson();
        MVLogger.Log(
            $"[EVALUATION TRACKING] Sending evaluation event to server - CustomisationID: '{_customisationID}', JSON Data: {json}",
            LogClassification.Transcript);
        ReportingManager.Handler.PostEvent(
            Verbs.Posted, ContentTracker.Current.SelectedUniquePathwayUnitID, json, _customisationID, null);
    }

    /// <returns>Null after a failure, which the learner was told.</returns>
    private async Task<EvaluationCustomisation?> FetchEvaluationDataFromServer()
    {
        // Both checks come before the request, so a blank id or a missing connection gets an error
        // code of its own and nothing is sent.
        if (string.IsNullOrWhiteSpace(_customisationID))
            return Fail(ErrorConsts.EVALUATION_MISSING_CUSTOMISATION_ID, "Could not get customisation id for evaluation");
        if (!AppSettings.Features.Internet)
            return Fail(ErrorConsts.NO_INTERNET, "An evaluation needs the internet");
        // Id and language are escaped, so a character such as "/" or "&" in them cannot change the
        // path or the query: "a/b" becomes "a%2Fb".
        string path = $"customisations/{Uri.EscapeDataString(_customisationID)}/app?lang={Uri.EscapeDataString(Localisation.Language)}&target=client";
        var reply = await DirectCalls.Get(path, RequestHeaders.Full(), token: Token);
        // Looked at before the body is read, or an outdated app would get the general request
        // error below.
        if (reply.Status == RequestFailure.UpgradeRequired)
            return Fail(ErrorConsts.CUSTOMISATION_INCOMPATIBLE_VERSION, reply.Message);
        var (record, problem) = reply.Read<APIMsgWrapper<EvaluationCustomisation>>();
        // A reply that cannot be read and one without a Msg both end as the same failure.
        return record?.Msg ?? Fail(ErrorConsts.EVALUATION_REQUEST_FAIL, $"There is no answer to {path}: {problem}");
    }
}
