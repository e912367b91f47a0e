/*
 * Builds a card in one of two forms: pressable as a whole, or a plain surface with a button of its
 * own below the texts. Both forms hand a column to AddTexts, which fills in title, description and
 * author.
 */
using Mirevo.Engine.UI.Typography;

namespace Mirevo.Sessions.Customisations.Steps;

/// <summary>A card with a customisation. Whoever prepared it wrote its texts.</summary>
public sealed class CustomisationElementUI : BoxComponent
{
    private static readonly Surface _surface = new(Palette.Card, Radius.Card, Palette.Line);

    /// <summary>Stands out from the card.</summary>
    private static readonly ControlStyle _buttonStyle = ControlStyle.Secondary with
    {
        Normal = ControlStyle.Secondary.Hover,
        Hover = new(new Surface(Palette.Track, Radius.Control, Palette.Line), Palette.Text),
    };

    /// <summary>The whole card can be pressed.</summary>
    public void Populate(CustomisationDigest customisation, Action choose)
    {
        var card = this.AddButton(ControlStyle.Card, choose).Fill();
        AddTexts(card.AddColumn(Space.Tiny, Metrics.CardPadding).Fill(), customisation);
    }

    public void Populate(CustomisationDigest customisation, string buttonText, Action buttonAction)
    {
        // No button covers this form, so the card draws its own background.
        Object.Add<Background>().Surface = _surface;
        var column = this.AddColumn(Space.Tiny, Metrics.CardPadding).Fill();
        AddTexts(column, customisation);
        column.AddChild<Box>("Gap").Sized(height: Space.Hair);
        // Added after AddTexts has run, so the caption is not among the texts marked as literal
        // there.
        column.AddButton(buttonText, buttonAction, _buttonStyle);
    }

    private static void AddTexts(Column column, CustomisationDigest customisation)
    {
        var title = column.AddText(customisation.Title(), TypeStyle.Heading);
        var description = column.AddText(customisation.Description(), TypeStyle.BodySmall, Palette.TextSoft);
        (title.MaxLines, description.MaxLines) = (2, 4);
        // Keeps long texts inside the card: a title ends after two lines, a description after
        // four.
        title.Overflow = description.Overflow = Overflow.Ellipsis;
        column.AddSpace();
        // Without a name the whole label is left out, icon included.
        if (customisation.CreatedBy?.DisplayName is { Length: > 0 } author)
            column.AddLabel("person", author, Palette.TextSoft, TypeStyle.BodySmall);
        // Has to come last, since it marks only texts that are already in the column; hidden ones
        // count too.
        foreach (var text in column.Object.FindAllInChildren<Text>(inactive: true))
            text.IsLiteral = true;
    }
}
