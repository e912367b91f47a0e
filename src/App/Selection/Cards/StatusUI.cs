using SkiaSharp;

namespace Mirevo.Selection.Cards;

/// <summary>Says in a sign and a word how a unit or course stands.</summary>
public sealed class StatusUI : BoxComponent
{
    private Icon _icon = null!;
    private Text _text = null!;

    public enum Status
    {
        /// <summary>This version of the application does not know what it is.</summary>
        Unknown,
        Download,
        Locked,
        Play,
        Complete,

        /// <summary>A course has units that only a newer application knows.</summary>
        UpdateRequired,

        /// <summary>A course without units.</summary>
        NullOrEmpty,
        LockedByDate,
        Skipped,
    }

    public Status CurrentStatus { get; private set; }

    /// <summary>Where the word stands beside it already. Counts from the next update on.</summary>
    public bool IsIconOnly { get; set; }

    /// <param name="lockUntil">The day on which something opens.</param>
    public void UpdateUI(Status status, string lockUntil = "")
    {
        CurrentStatus = status;
        var (icon, term, colour) = LookOf(status);
        string word = IsIconOnly || term.Length == 0 ? "" : Localisation.GetText($"status/{term}");
        (_icon.Name, _icon.Colour, _icon.Object.ActiveSelf) = (icon, colour, icon.Length > 0);
        (_text.Value, _text.Colour, _text.Object.ActiveSelf) = ($"{word} {lockUntil}".Trim(), colour, word.Length > 0);
    }

    protected override void Build()
    {
        Object.Add<Row>().Spacing = Space.Hair + 2;
        _icon = this.AddIcon("", Metrics.IconSmall + 2);
        _text = this.AddText("", TypeStyle.LabelSmall);
    }

    private static (string Icon, string Term, SKColor Colour) LookOf(Status status) => status switch
    {
        Status.Download => ("download", "download", Palette.Accent),
        Status.Locked => ("lock", "locked", Palette.TextSoft),
        Status.Play => ("play_arrow", "play", Palette.Accent),
        Status.Complete => ("check_circle", "complete", Palette.Positive),
        Status.UpdateRequired => ("sync", "updateRequired", Palette.Warning),
        Status.NullOrEmpty => ("", "empty", Palette.TextSoft),
        Status.LockedByDate => ("calendar_month", "lockedByDate", Palette.TextSoft),
        Status.Skipped => ("skip_next", "skipped", Palette.TextSoft),
        _ => ("", "", default),
    };
}
