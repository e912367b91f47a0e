namespace Mirevo.Analysis.Panels;

/// <summary>A word or phrase of a cloud: one that was said stands out from the others.</summary>
public sealed class CloudWord : BoxComponent
{
    private Background _ground = null!;
    private Text _text = null!;

    public string Word { get => _text.Value; set => _text.Value = value; }

    public bool WasSaid
    {
        get;
        set
        {
            field = value;
            _ground.Surface = value ? Surface.ChipAccent : Surface.Chip;
            _text.Colour = value ? Palette.TextOnLight : Palette.TextSoft;
        }
    }

    protected override void Build()
    {
        var row = Object.Add<Row>();
        row.Padding = new Edges(Space.Small, Space.Tiny);
        _ground = Object.Add<Background>();
        _text = this.AddText("", TypeStyle.LabelSmall);
        WasSaid = false;
    }
}
