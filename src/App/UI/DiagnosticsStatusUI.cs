/*
 * Shows one check as a line of name, icon and status, with an optional reason below. Setting
 * DiagnosticsType fills in the name, while ShowLoading and ShowResult set the rest through the
 * private Show. The row starts out as loading and can be given a new result at any time after
 * Build.
 */
using Mirevo.Voice.Diagnostics;
using SkiaSharp;

namespace Mirevo.UI;

/// <summary>A row with what a check looks at, how it went, and below it the reason if it failed.</summary>
public sealed class DiagnosticsStatusUI : BoxComponent
{
    private const string PASSED_LOCALISATION_ID = "systemInformation/OK";
    private const string FAILED_LOCALISATION_ID = "systemInformation/FAILED";

    private Text _name = null!;
    private Icon _sign = null!;
    private Text _status = null!;
    private Text _reason = null!;
    private DiagnosticsType _type;

    public DiagnosticsType DiagnosticsType
    {
        get => _type;
        set
        {
            _type = value;
            // The term contains the name of the enum member, so renaming a member also changes
            // which text is looked up.
            _name.Value = Localisation.GetText($"systemInformation/{value}");
        }
    }

    /// <summary>Its check has not answered yet.</summary>
    public void ShowLoading() => Show(null, Localisation.GetText("systemInformation/loading"), Palette.Text);

    public void ShowResult(DiagnosticStatusResult result)
    {
        switch (result.Status)
        {
            case DiagnosticStatus.Pass:
                Show("check_circle", Localisation.GetText(PASSED_LOCALISATION_ID), Palette.Positive);
                break;
            case DiagnosticStatus.Fail:
                Show("error", Localisation.GetText(FAILED_LOCALISATION_ID), Palette.Negative, result.UserFriendlyReason);
                break;
            // A status other than pass or fail gets no icon and no reason, just a greyed "N/A".
            default:
                Show(null, "N/A", Palette.DisabledText);
                break;
        }
    }

    protected override void Build()
    {
        var column = Object.Add<Column>();
        column.Padding = new Edges(0, Space.Small - 1, 0, Space.Small);
        var line = this.AddRow(Space.Tiny);
        _name = line.AddText("").Grow();
        _sign = line.AddIcon("error");
        _status = line.AddText("", TypeStyle.Label);
        _reason = this.AddText("", TypeStyle.BodySmall);
        // This writes to the icon and both texts, so it has to follow their creation.
        ShowLoading();
    }

    private void Show(string? icon, string status, SKColor colour, string? reason = null)
    {
        _sign.Object.ActiveSelf = icon is not null;
        _sign.Name = icon ?? _sign.Name;
        (_sign.Colour, _status.Colour, _status.Value) = (colour, colour, status);
        // Without a reason the old one is cleared and its line hidden, so that a failure leaves
        // nothing behind when the check later passes.
        _reason.Value = reason ?? "";
        _reason.Object.ActiveSelf = _reason.Value.Length > 0;
    }
}
