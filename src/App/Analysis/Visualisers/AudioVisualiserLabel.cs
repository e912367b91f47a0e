/*
 * Writes the lower or upper end of a visualiser's ValueRange in each update, so the text follows
 * when a calibration moves the range.
 */
using System.Globalization;

namespace Mirevo.Analysis.Visualisers;

/// <summary>Tells which pitch stands at an end of a graph.</summary>
public sealed class AudioVisualiserLabel : BoxComponent
{
    private Text _text = null!;

    public enum End
    {
        Min,
        Max,
    }

    public AudioVisualiserUI? Visualiser { get; set; }

    public End MinMax { get; set; }

    protected override void Build() => _text = this.AddText("", TypeStyle.Small, Palette.TextSoft);

    protected override void Update()
    {
        if (Visualiser is not { ValueRange: var range })
            return;
        // Rounds outwards, so the labels enclose the range: 82.6 to 310.2 reads 82hz and 311hz.
        int value = (int)(MinMax == End.Min ? MathF.Floor(range.X) : MathF.Ceiling(range.Y));
        _text.Value = string.Create(CultureInfo.InvariantCulture, $"{value}hz");
    }
}
