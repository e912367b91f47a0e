using SkiaSharp;

namespace Mirevo.Dialogs.Captions;

/// <summary>Text that can be read on light and on dark: it has a dark copy behind it.</summary>
public sealed class ShadedText : BoxComponent
{
    private const float Distance = 1;

    private Text _shade = null!;
    private Text _text = null!;

    public string Value
    {
        set
        {
            _shade.Value = value;
            _text.Value = value;
        }
    }

    public TypeStyle Style
    {
        set
        {
            _shade.Style = value;
            _text.Style = value;
        }
    }

    public SKColor Colour { set => _text.Colour = value; }

    protected override void Build()
    {
        _shade = Object.Add<Text>();
        _shade.Colour = Palette.Ink;
        _text = this.AddChild<Text>().Fill();
        _text.Box.Position = new Vector2(-Distance, Distance);
    }
}
