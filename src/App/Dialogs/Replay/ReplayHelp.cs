/*
 * Builds the dialog that explains the replay bar: one row of icons and localised text for each
 * entry of a fixed table, set between the dialog's texts and its answers, with title, text and
 * button filled in at the end.
 */
using Mirevo.UI;

namespace Mirevo.Dialogs.Replay;

/// <summary>What the buttons of the replay bar are good for.</summary>
internal static class ReplayHelp
{
    private const float Width = 560;

    private static readonly (string[] Icons, string Term)[] _lines =
    [
        (["skip_previous", "skip_next"], "replay/help/turns"),
        (["fast_rewind", "fast_forward"], "replay/help/seconds"),
        (["videocam"], "replay/help/view"),
        (["close"], "replay/help/close"),
    ];

    public static DialogUI AddTo(Component parent)
    {
        var dialog = parent.AddDialog<DialogUI>("ReplayHelp", Width);
        dialog.AddTexts();
        dialog.AddChild<Box>("Gap").Sized(height: Space.Hair);
        foreach (var (icons, term) in _lines)
        {
            var line = dialog.AddRow(Space.Small);
            // As wide as two icons even where a row has one, so that the texts of the rows begin
            // at the same place.
            var signs = line.AddRow(align: Align.Centre).Sized(2 * Metrics.Icon, Metrics.MinimumTarget);
            foreach (string icon in icons)
                signs.AddIcon(icon, colour: Palette.Accent);
            line.AddText(Localisation.GetText(term)).Grow();
        }
        dialog.AddAnswers();
        dialog.PopulateWithLocalisationIDs("replay/help/title", "replay/help/text", "replay/help/button");
        return dialog;
    }
}
