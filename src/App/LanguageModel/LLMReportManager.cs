using Mirevo.Backend.Client;
using Mirevo.Backend.Endpoints;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.LanguageModel;

/// <summary>Lets learners report an answer of the language model that should not have been given.</summary>
public static class LLMReportManager
{
    private const string Terms = "dialog/llmReport";
    private const float NotificationDuration = 3;

    /// <summary>In the order of <see cref="LLMReportType"/>.</summary>
    public static string[] GetReportTypeLabels() =>
        [.. Enum.GetNames<LLMReportType>().Select(static type => Localisation.GetText($"{Terms}/reportType/{TextUtils.CamelCase(type)}"))];

    /// <summary>The names of the types, in the order of the labels; unknown labels are left out.</summary>
    public static string[] ResolveReportTypes(IEnumerable<string> selectedLabels)
    {
        string[] labels = GetReportTypeLabels();
        return [.. selectedLabels.Select(label => Array.IndexOf(labels, label)).Where(static index => index >= 0).Select(static index => $"{(LLMReportType)index}")];
    }

    /// <summary>Asks what is wrong, and sends it if the learner chooses something.</summary>
    /// <param name="context">The answer.</param>
    /// <param name="submissionID">The report that it belongs to, if there is one.</param>
    /// <param name="conversation">Where it was given; null for the free talk of this unit.</param>
    public static void Ask(string context, string? submissionID, string? conversation = null)
    {
        var popup = new PopupOptions(
            Localisation.GetText($"{Terms}/title"), Localisation.GetText($"{Terms}/description"), Localisation.GetText("CANCEL"), Localisation.GetText("SUBMIT"))
        {
            WayOut = 0,
            Token = StepSequencer.Instance?.PlayingGraph?.Visit?.Token ?? CancellationToken.None,
        };
        CommonUIManager.Instance!.ShowMultiSelect(popup, GetReportTypeLabels(), onSubmit: Send);

        void Send(string[] chosen)
        {
            if (chosen.Length > 0)
                SubmitReport(ResolveReportTypes(chosen), context, submissionID, conversation).Forget("Reporting an answer");
        }
    }

    /// <summary>The learner is told whether it arrived.</summary>
    public static async Task<bool> SubmitReport(string[] reportTypes, string context, string? submissionID, string? conversation = null)
    {
        conversation ??= ScenarioManager.Instance?.CurrentScenario?.LlmRequestsData.Conversation.ID;
        var body = new LLMReportRequestBody(reportTypes, conversation, ContentTracker.Current.SelectedCustomisationID, submissionID, context);
        MVLogger.Log($"Submitting LLM report with {reportTypes.Length} report types", LogClassification.Network);
        var reply = await APIHelper.Post<LLMReportResponse>(LLMReportRequestBody.Url(), body, NetworkConnections.Service.Mirevo);
        bool hasArrived = !string.IsNullOrEmpty(reply?.Data?.Id);
        if (hasArrived)
            MVLogger.Log($"LLM report submitted successfully. ReportId: {reply!.Data!.Id}", LogClassification.Network);
        else
            MVLogger.Log($"LLM report failed: {Explain(reply)}", LogClassification.Error);
        SystemUIManager.ShowNotification(Localisation.GetText($"{Terms}/{(hasArrived ? "success" : "failed")}"), NotificationDuration);
        return hasArrived;
    }

    private static string Explain(LLMReportResponse? reply) => reply switch
    {
        null => "No response from server",
        { Error: { Code.Length: > 0 } error } => $"[{error.Code}] {error.Msg}",
        _ => "Unknown error",
    };
}
