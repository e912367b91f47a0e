/*
 * Shows a dialog with the versions, a short identifier and one row for each check of the device
 * and its connections. Make builds the content once through Fill, and each Show cancels a run that
 * is still going, sets the rows to loading and starts InitAsync, which runs the checks one after
 * the other and hands each result to SetStatus. Hide and OnDisable cancel the run through
 * _running, whose token InitAsync asks after each check, so that no late result reaches a closed
 * or restarted panel.
 */
using Mirevo.DevTools.Mode;
using Mirevo.Engine.Timing;
using Mirevo.UI;
using Mirevo.Voice.Diagnostics;

namespace Mirevo.DevTools;

/// <summary>Tells learners, and whoever helps them, what this device is and what does not work on it.</summary>
public sealed class SystemInformationUI : DialogUI
{
    private const string Terms = "systemInformation";
    private const float Width = 720;
    private const float MostHeight = 528;
    private const float FactWidth = 144;
    private const int Patience = 1000;

    /// <summary>In the order in which they run.</summary>
    private static readonly (DiagnosticsType Type, Func<CancellationToken, Task<DiagnosticStatusResult>> Run)[] _checks =
    [
        (DiagnosticsType.Microphone, static _ => Task.FromResult(InAppDiagnosticTests.MicrophoneCheck())),
        (DiagnosticsType.Internet, static _ => Task.FromResult(InAppDiagnosticTests.InternetCheck())),
        (DiagnosticsType.MirevoService, InAppDiagnosticTests.MirevoServiceCheck),
        (DiagnosticsType.STTService, InAppDiagnosticTests.SpeechToTextCheck),
        (DiagnosticsType.CloudStorage, InAppDiagnosticTests.CloudStoragePingCheck),
        (DiagnosticsType.EngineServices, InAppDiagnosticTests.EngineServicesWhitelistCheck),
    ];

    /// <summary>
    /// One row for each entry of _checks, added by Fill, which therefore must run once and before
    /// Show.
    /// </summary>
    private readonly List<DiagnosticsStatusUI> _rows = [];
    private Text _buildVersion = null!;
    private Text _bundleVersion = null!;
    private Text _deviceIdentifier = null!;
    private ScrollView _list = null!;
    private CancellationTokenSource? _running;

    public static SystemInformationUI Make(DialogStage stage)
    {
        var dialog = stage.AddDialog<SystemInformationUI>(nameof(SystemInformationUI), Width);
        dialog.Layer = Layers.Application;
        dialog.Fill();
        return dialog;
    }

    /// <summary>Starts the checks anew.</summary>
    public override void Show(Action? onComplete = null)
    {
        CancelDiagnostics();
        _running = new CancellationTokenSource();
        foreach (var row in _rows)
            row.ShowLoading();
        base.Show(onComplete);
        FitList();
        InitAsync(_running.Token).Forget("Checking this device");
    }

    public override void Hide(Action? onComplete = null)
    {
        CancelDiagnostics();
        base.Hide(onComplete);
    }

    protected override void OnDisable()
    {
        CancelDiagnostics();
        base.OnDisable();
    }

    private static string Text(string term) => Localisation.GetText($"{Terms}/{term}");

    private static Text AddFact(Row facts, string term)
    {
        var fact = facts.AddColumn(Space.Hair).Sized(term == "device" ? null : FactWidth);
        fact.AddText(Text(term), TypeStyle.Small, Palette.TextSoft);
        return fact.AddText(" ");
    }

    private void Fill()
    {
        var column = Object.Get<Column>();
        (column.Padding, column.Spacing) = (new Edges(Space.Huge, Space.Large, Space.Huge, Space.Large), Space.Small);
        this.AddText(Text("title"), TypeStyle.Title);
        var facts = this.AddRow();
        _buildVersion = AddFact(facts, "version");
        _bundleVersion = AddFact(facts, "content");
        _deviceIdentifier = AddFact(facts, "device");
        DebugModeButton.AddTo(_buildVersion);
        _list = this.AddChild<ScrollView>();
        foreach (var (type, _) in _checks)
        {
            _list.Content.AddDivider();
            var row = _list.Content.AddChild<DiagnosticsStatusUI>();
            row.DiagnosticsType = type;
            _rows.Add(row);
        }
        var answers = this.AddRow(Space.Small, Align.End);
        if (Keys.SupportPage.Value is { Length: > 0 } page)
        {
            // The button is made with an empty handler, since the loader sits on its object and
            // exists only afterwards. The page opens when the dialog has finished hiding.
            var more = answers.AddButton(Text("moreInformation"), () => { });
            var loader = more.Object.Add<WebsitePopupLoader>();
            loader.WebsiteLink = page;
            more.Clicked.Add(() => Hide(loader.LoadWebsitePopup));
        }
        answers.AddButton(Text("close"), () => Hide(), ControlStyle.Primary);
    }

    /// <summary>Until the panel closes or the last check has answered.</summary>
    private async Task InitAsync(CancellationToken token)
    {
        try
        {
            await MVAsyncUtilities.Delay(Patience, token);
            ShowFacts();
            foreach (var (type, run) in _checks)
            {
                var result = await run(token);
                // A check may end normally although the token was cancelled; the first two do not
                // even receive it.
                if (token.IsCancellationRequested)
                    return;
                SetStatus(type, result);
            }
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            // The panel was closed.
        }
    }

    private void ShowFacts()
    {
        _buildVersion.Value = BuildInfo.Version;
        _bundleVersion.Value = BuildInfo.BUNDLE_VERSION;
        string account = AppSettings.Persistent.AccountID;
        // The short identifier is made from both, so one empty part is enough for "N/A".
        _deviceIdentifier.Value = account.Length == 0 || AppSettings.DeviceID.Length == 0
            ? "N/A"
            : IdentifierUtils.FormatShortIdentifier(account, AppSettings.DeviceID);
    }

    private void SetStatus(DiagnosticsType type, DiagnosticStatusResult result)
    {
        // A type without a row would fail here; Fill makes the rows from the same table that
        // InitAsync walks, so each has one.
        _rows.Find(row => row.DiagnosticsType == type)!.ShowResult(result);
        FitList();
        if (!result.AllowsProgress)
            DashboardReporter.Send($"{result.UserFriendlyReason} {result.AdvancedReason}", Environment.StackTrace);
    }

    /// <summary>The panel grows with its reasons as long as the screen has room.</summary>
    private void FitList()
    {
        // The height of all that is not the list, such as title, facts and buttons. With a panel
        // of 400 and a list of 250 this is 150, so the list may grow to 528 - 150 = 378: content
        // of 300 gets 300, content of 500 gets 378 and scrolls.
        float others = Box.Size.Y - _list.Box.Size.Y;
        _list.Box.Height = Math.Min(_list.Content.Box.Size.Y, MostHeight - others);
    }

    private void CancelDiagnostics()
    {
        // Cancel must precede Dispose, as a disposed source throws on Cancel. InitAsync keeps its
        // own copy of the token, which still reads as cancelled afterwards. Setting null lets a
        // second call, as when Hide is followed by OnDisable, do nothing.
        _running?.Cancel();
        _running?.Dispose();
        _running = null;
    }
}
