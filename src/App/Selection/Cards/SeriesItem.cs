namespace Mirevo.Selection.Cards;

/// <summary>What a card tells about a series.</summary>
/// <param name="Image">A picture file.</param>
/// <param name="Percentage">0 to 100: what the learner has played of it.</param>
public sealed record SeriesDescription(string Title, string Description, string? Image, float Percentage);

/// <summary>A card that opens a series.</summary>
public static class SeriesItem
{
    public const float Height = 206;

    private const float PictureWidth = 200;

    public static void AddSeries(this Component parent, SeriesDescription series, Action open)
    {
        var card = parent.AddButton(ControlStyle.Card, open).Sized(height: Height);
        var frame = card.AddChild<Mask>().Fill(1);
        frame.Radius = Radius.Card - 1;
        frame.AddPicture(series.Image).FillAlong(Anchor.Left).Sized(PictureWidth - 1);
        var texts = card.AddColumn(Space.Hair, new Edges(Space.Large, Space.Wide)).Fill(new Edges(PictureWidth, 0, 0, 0));
        texts.AddText(series.Title, TypeStyle.Title).SmallestSize = TypeStyle.Heading.Size; // For one long word.
        texts.AddText(series.Description, TypeStyle.BodySmall, Palette.TextSoft);
        texts.AddSpace();
        var progress = texts.AddChild<ProgressBarUI>();
        progress.Percentage = series.Percentage;
        if (series.Percentage >= 100)
            progress.Line.AddIcon("check_circle", Metrics.IconSmall + 2, Palette.Positive);
        else
            progress.Line.AddText($"{series.Percentage:0}%", TypeStyle.LabelSmall);
    }
}
