/*
 * Shows the log entries of one classification and uploads them on request. The base class fetches
 * and sends; the derived panels choose the kind and when to show it, at the start for steps and on
 * a button for the transcript.
 */
using Mirevo.Engine.Timing;

namespace Mirevo.DevTools.Logs;

/// <summary>Shows one kind of entries, which can be sent to the makers.</summary>
public abstract class SubmittedLogPanel(LogClassification classification) : ScrollableTextDisplayUI
{
    protected Button SubmitButton { get; private set; } = null!;

    /// <summary>
    /// Asked of the logger on each read, so Submit sends the entries of that moment, which can be
    /// more than the panel shows.
    /// </summary>
    protected List<LogEntry> Entries => MVLogger.GetLogs(classification);

    protected override void Build()
    {
        base.Build();
        SubmitButton = AddButton("Send to Mirevo Desk", () => Submit().Forget("Sending the log"));
    }

    protected void ShowEntries() => AddText(DebugLogFormatter.FormatLogs(Entries, DebugLogFormatter.DebugType.RichText));

    private async Task Submit()
    {
        // Off until the upload is over, so that a second press cannot send the log twice.
        SubmitButton.IsInteractable = false;
        await LogUploader.SubmitLogToMirevoDesk(DebugLogFormatter.FormatLogs(Entries, DebugLogFormatter.DebugType.Network), this);
        // The panel may have been destroyed during the wait.
        if (this.Exists())
            SubmitButton.IsInteractable = true;
    }
}

/// <summary>Which steps were played.</summary>
public sealed class DebugStepsPanel() : SubmittedLogPanel(LogClassification.Step)
{
    protected override void OnStart()
    {
        if (Entries.Count > 0)
            ShowEntries();
    }
}

/// <summary>What the learner was heard to say.</summary>
public sealed class DebugTranscriptPanel() : SubmittedLogPanel(LogClassification.Transcript)
{
    private const string Nothing =
        "There is currently no transcript. Please complete an intervention to the the analysis panel";

    public void ShowTranscript()
    {
        if (Entries.Count > 0)
            ShowEntries();
        else
            Tell(Nothing);
    }

    protected override void Build()
    {
        base.Build();
        AddButton("Show transcript", ShowTranscript);
    }

    /// <summary>
    /// Needs Build to have run, which sets SubmitButton. With no entries there is nothing to send.
    /// </summary>
    protected override void OnEnable() => SubmitButton.IsInteractable = Entries.Count > 0;
}
