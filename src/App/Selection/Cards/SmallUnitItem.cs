using Mirevo.UI;

namespace Mirevo.Selection.Cards;

/// <summary>What a small card tells.</summary>
/// <param name="Image">A picture file.</param>
/// <param name="Percentage">0 to 100: what the learner has played of it.</param>
public sealed record SmallDescription(
    string Title, string Description, string? Image, float Percentage, StatusUI.Status Status = StatusUI.Status.Play);

/// <summary>A card of which several fit on a page: a series, a course, a unit that somebody prepared. All of it is its button.</summary>
public static class SmallUnitItem
{
    public const float Height = 206;

    private const float PictureWidth = 200;

    public static Button AddSmallItem(this Component parent, SmallDescription item, Action open)
    {
        var card = parent.AddButton(ControlStyle.Card, open).Sized(height: Height);
        var frame = card.AddChild<Mask>().Fill(1);
        frame.Radius = Radius.Card - 1;
        frame.AddPicture(item.Image).FillAlong(Anchor.Left).Sized(PictureWidth - 1);
        var texts = card.AddColumn(Space.Hair, new Edges(Space.Large, Space.Wide)).Fill(new Edges(PictureWidth, 0, 0, 0));
        texts.AddText(item.Title, TypeStyle.Title).SmallestSize = TypeStyle.Heading.Size; // For one long word.
        texts.AddText(item.Description, TypeStyle.BodySmall, Palette.TextSoft);
        texts.AddSpace();
        if (item.Status != StatusUI.Status.Play)
            texts.AddChild<StatusUI>().UpdateUI(item.Status);
        else
            texts.AddChild<SmallUnitState>().State = new(item.Status, item.Percentage);
        return card;
    }
}
