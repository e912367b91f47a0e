/*
 * Lists the voice checks with their results, and gives the learner one button to quit and one to
 * go on. Build makes the controls and keeps each check's two texts by name. Initialize and
 * ShowStatus write to them, so both need Build to have run. The owner passes in what going on
 * means and fills the rows one check at a time.
 */
using Mirevo.Voice.Diagnostics;

namespace Mirevo.Activities.VoiceTutorial;

/// <summary>What was checked, and why it does not work. The learner may go on all the same, or end the application.</summary>
public sealed class VoiceDiagnosticsPanel : BoxComponent
{
    private const string Passed = "systemInformation/OK";
    private const string Failed = "systemInformation/FAILED";

    private readonly Dictionary<string, (Text Status, Text Reason)> _rows = [];
    private Text _title = null!;
    private Button _skip = null!;

    /// <summary>The checks, by the names that they have in texts.</summary>
    public static IReadOnlyList<string> Checks { get; } = ["Microphone", "Internet", "STTService"];

    public void Initialize(Action skip)
    {
        _title.Value = VoiceTutorialUI.FindTitle("voiceDiagnostics");
        // Build gives the button an empty handler. Clearing first also means that a second call
        // replaces the earlier callback instead of running both.
        _skip.Clicked.Clear();
        _skip.Clicked.Add(skip);
    }

    public void ShowStatus(string check, DiagnosticStatusResult result)
    {
        // A name that is not in Checks has no row and is passed over, without a report either.
        if (!_rows.TryGetValue(check, out var row))
            return;
        (row.Status.Value, row.Status.Colour) = result.Status switch
        {
            DiagnosticStatus.NotApplicable => ("N/A", Palette.TextSoft),
            DiagnosticStatus.Fail => (Localisation.GetText(Failed), Palette.Negative),
            _ => (Localisation.GetText(Passed), Palette.Positive),
        };
        row.Reason.Value = result.UserFriendlyReason ?? "";
        // A reason takes up room only under a failed check: one that comes with a passed check
        // stays hidden.
        row.Reason.Object.ActiveSelf = result.Status == DiagnosticStatus.Fail && row.Reason.Value.Length > 0;
        if (result.Status == DiagnosticStatus.Fail)
            DashboardReporter.Send($"{result.UserFriendlyReason} {result.AdvancedReason}", Environment.StackTrace);
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Normal;
        _title = this.AddText("", TypeStyle.Title);
        foreach (string check in Checks)
        {
            var column = this.AddColumn(Space.Hair);
            var row = column.AddRow(Space.Small);
            row.AddText(Localisation.GetText($"systemInformation/{check}"), TypeStyle.Label).Grow();
            _rows[check] = (row.AddText("", TypeStyle.Label), column.AddText("", TypeStyle.BodySmall, Palette.TextSoft));
        }
        var answers = this.AddRow(Space.Small, Align.End);
        answers.AddButton(Localisation.GetText("voiceTutorial/quit"), ApplicationExtensions.Quit);
        _skip = answers.AddButton(Localisation.GetText("voiceTutorial/goOn"), static () => { }, ControlStyle.Primary);
    }
}
