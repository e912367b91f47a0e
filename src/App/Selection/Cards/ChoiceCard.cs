using Mirevo.UI;

namespace Mirevo.Selection.Cards;

/// <summary>A picture that can be the chosen one.</summary>
/// <param name="image">A picture file.</param>
/// <param name="chosenImage">Shown in its place while it is chosen, if there is another one.</param>
public sealed class ChoiceCard(string id, string image, string? chosenImage = null) : BoxComponent
{
    private const float Height = 206;

    /// <summary>Widths of the card's outline, which the picture leaves free.</summary>
    private const float Line = 1;
    private const float ChosenLine = 2;

    private Button _button = null!;
    private Picture _picture = null!;
    private Picture? _chosenPicture;
    private Icon _tick = null!;

    public string ID => id;

    /// <summary>What the picture shows, for those who have it read aloud.</summary>
    public string Description { get; init; } = "";

    public Signal Clicked => _button.Clicked;

    public bool IsChosen
    {
        get => _button.IsChosen;
        set
        {
            _button.IsChosen = _tick.Object.ActiveSelf = value;
            _picture.Object.ActiveSelf = !value || _chosenPicture is null;
            _chosenPicture?.Object.ActiveSelf = value;
            _picture.Box.Inset = value ? ChosenLine : Line;
        }
    }

    protected override void Build()
    {
        this.Sized(height: Height);
        _button = this.AddButton(ControlStyle.Card, static () => { }).Fill();
        _button.ChosenStyle = ControlStyle.CardChosen;
        _button.Description = Description;
        _picture = AddPicture(image);
        if (chosenImage is not null)
            _chosenPicture = AddPicture(chosenImage);
        _tick = _button.AddIcon("check_circle", Metrics.IconLarge + 4, Palette.Accent).Pin(Anchor.TopRight, Space.Tiny, Space.Tiny);
        IsChosen = false;
    }

    private Picture AddPicture(string path)
    {
        var picture = _button.AddPicture(path).Fill(ChosenLine);
        picture.Radius = Radius.Card - ChosenLine;
        return picture;
    }
}
