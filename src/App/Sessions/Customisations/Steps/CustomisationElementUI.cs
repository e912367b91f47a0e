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

    public void Populate(CustomisationDigest customisation, string buttonText, Action buttonAction)
    {
        var title = this.AddText(customisation.Title(), TypeStyle.Heading);
        var description = this.AddText(customisation.Description(), TypeStyle.BodySmall, Palette.TextSoft);
        (title.MaxLines, description.MaxLines) = (2, 4);
        title.Overflow = description.Overflow = Overflow.Ellipsis;
        this.AddSpace();
        if (customisation.CreatedBy?.DisplayName is { Length: > 0 } author)
            this.AddLabel("person", author, Palette.TextSoft, TypeStyle.BodySmall);
        foreach (var text in Object.FindAllInChildren<Text>(inactive: true))
            text.IsLiteral = true;
        this.AddChild<Box>("Gap").Sized(height: Space.Hair);
        this.AddButton(buttonText, buttonAction, _buttonStyle);
    }

    protected override void Build()
    {
        var column = Object.Add<Column>();
        (column.Spacing, column.Padding) = (Space.Tiny, Metrics.CardPadding);
        Object.Add<Background>().Surface = _surface;
    }
}
