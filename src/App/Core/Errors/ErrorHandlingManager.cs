/*
 * Turns an error code into a report and a popup. Both HandleError overloads look the code up and
 * report it through FindAndReport, then hand texts and buttons to the IErrorScreen service. The
 * press comes back as a button number and ends in Run, which picks the caller's callback or the
 * action registered for that kind of button.
 */
using Mirevo.Core.Commands;
using Mirevo.Engine;

namespace Mirevo.Core.Errors;

/// <summary>Shows the learner what failed, by code, and offers a way on.</summary>
public sealed class ErrorHandlingManager : Singleton<ErrorHandlingManager>
{
    private const string ReportKey = "REPORT_ERROR_KEY";

    /// <summary>
    /// Kinds without an entry, such as LeaveUnit and Logout until SetAction is called for them, do
    /// nothing beyond the popup's closing.
    /// </summary>
    private readonly Dictionary<ErrorButtonType, Action> _actions = new()
    {
        [ErrorButtonType.Checkpoint] = static () => CommandsCentre.InvokeCommand(Command.OpenCheckpoints),
        [ErrorButtonType.QuitApp] = ApplicationExtensions.Quit,
    };

    /// <summary>Says what a kind of button does: each subsystem knows its own way out.</summary>
    public void SetAction(ErrorButtonType button, Action action) => _actions[button] = action;

    /// <summary>One button, as the error bank says.</summary>
    /// <param name="description">In place of the usual one.</param>
    public void HandleError(string errorCode, string stackTrace, Action? customCallback = null, bool hardpause = true, string? description = null)
    {
        if (FindAndReport(errorCode, stackTrace) is { } error)
            Show(error, description, [Label(error)], hardpause, _ => Run(error, customCallback));
    }

    /// <summary>Two buttons: leave, and what the error bank says.</summary>
    /// <param name="description">In place of the usual one.</param>
    public void HandleError(
        string errorCode, string stackTrace, Action? exitCallback, Action? primaryCallback, bool hardpause = false, string? description = null)
    {
        if (FindAndReport(errorCode, stackTrace) is not { } error)
            return;
        // The order of the labels sets the numbers: 0 leaves, 1 does what the error bank says. The
        // error screen shows the last one as the main button.
        Show(error, description, [Text("exitActivityButtonLabel"), Label(error)], hardpause, pressed =>
        {
            if (pressed == 1)
                Run(error, primaryCallback);
            else
                exitCallback?.Invoke();
        });
    }

    private static void SendReport(string errorCode, string stackTrace)
    {
        // The code must be set before Send, which writes the report at once, and emptied after it,
        // since empty details are left out of later reports.
        DashboardReporter.SetUserMetadata(ReportKey, errorCode);
        DashboardReporter.Send($"Custom error: {errorCode}", stackTrace);
        DashboardReporter.SetUserMetadata(ReportKey, "");
    }

    private static string Label(ErrorBank.Error error) => Text(error.Button switch
    {
        ErrorButtonType.Checkpoint => "CheckpointButtonLabel",
        ErrorButtonType.LeaveUnit => "LeaveButtonLabel",
        ErrorButtonType.QuitApp => "QuitButtonLabel",
        ErrorButtonType.Logout => "LogoutButtonLabel",
        _ => $"{error.ID}/customButtonLabel",
    });

    private static string Text(string term) => Localisation.GetText($"engine_errors/{term}");

    /// <summary>
    /// Null means that there is nothing more for the caller to show. For an unknown code the popup
    /// of ERROR_NOT_FOUND has then been requested instead; the comparison keeps that from calling
    /// itself endlessly if the bank lacks this entry too.
    /// </summary>
    private ErrorBank.Error? FindAndReport(string errorCode, string stackTrace)
    {
        var error = World.Services.Get<ErrorBank>().Find(errorCode);
        if (error is not null)
        {
            SendReport(errorCode, stackTrace);
            return error;
        }
        if (errorCode != ErrorConsts.ERROR_NOT_FOUND)
            HandleError(ErrorConsts.ERROR_NOT_FOUND, "Could not find error");
        Log.Error("Errors", $"Could not find error with id {errorCode} in ErrorBank.");
        return null;
    }

    private void Show(ErrorBank.Error error, string? description, string[] buttons, bool hardPause, Action<int> pressed)
    {
        string message = $"{description ?? Text($"{error.ID}/errorDescription")}\n\n"
            + $"<size=60%>{error.ID}, bv{BuildInfo.BUNDLE_VERSION}</size>";
        World.Services.Get<IErrorScreen>().Show(
            new ErrorPopup(Text($"{error.ID}/errorTitle"), message, buttons, hardPause, pressed));
    }

    /// <summary>
    /// The caller's callback counts only for Custom; with any other kind it is ignored in favour of
    /// the registered action.
    /// </summary>
    private void Run(ErrorBank.Error error, Action? customCallback)
    {
        if (error.Button == ErrorButtonType.Custom)
            customCallback?.Invoke();
        else
            _actions.GetValueOrDefault(error.Button)?.Invoke();
    }
}
