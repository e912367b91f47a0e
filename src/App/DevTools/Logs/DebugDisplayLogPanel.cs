/*
 * Shows the stored log entries at the start, then adds each new one as MVLogger raises OnLog,
 * until the panel is destroyed.
 */
namespace Mirevo.DevTools.Logs;

/// <summary>Everything that the application has logged, and what it logs now.</summary>
public sealed class DebugDisplayLogPanel : ScrollableTextDisplayUI
{
    protected override void Build()
    {
        base.Build();
        AddButton("Clear", () =>
        {
            MVLogger.ClearAllLogs();
            ScrollToEnd();
        });
        AddButton("Show all", () =>
        {
            // Emptied first, or entries already on display would stand there twice.
            ClearText();
            ShowAll();
        });
    }

    protected override void OnStart()
    {
        ShowAll();
        MVLogger.OnLog += Show;
    }

    protected override void OnDestroy()
    {
        // Otherwise the logger would keep the destroyed panel and go on calling Show.
        MVLogger.OnLog -= Show;
        base.OnDestroy();
    }

    private void ShowAll()
    {
        // An empty text would still add one blank line.
        if (MVLogger.GetAllLogs() is { Count: > 0 } entries)
            AddText(DebugLogFormatter.FormatLogs(entries, DebugLogFormatter.DebugType.RichText));
    }

    private void Show(string message, LogClassification classification) =>
        AddText(DebugLogFormatter.FormatLogRichText(message, classification, World.Clock.LocalNow));
}
