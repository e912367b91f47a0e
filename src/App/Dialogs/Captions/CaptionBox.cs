namespace Mirevo.Dialogs.Captions;

/// <summary>What somebody says, with their name above it. The learner sets how large it is.</summary>
public sealed class CaptionBox : BoxComponent
{
    private const float Percent = 100;
    private const float WidestOfAll = Metrics.ScreenWidth - 2 * Metrics.MarginX;
    private const float WidestAtFullSize = 640;

    private Background _ground = null!;
    private ShadedText _name = null!;
    private ShadedText _text = null!;

    /// <summary>Reference pixels; null for all there is beside the margins.</summary>
    public float? Widest
    {
        private get;
        set
        {
            field = value;
            ApplySize();
        }
    }

    /// <summary>Off, the text stands on the room.</summary>
    public bool HasGround { set => _ground.Enabled = value; }

    /// <param name="name">Empty for none.</param>
    public void Show(string name, string text)
    {
        _name.Object.ActiveSelf = name.Length > 0;
        (_name.Value, _text.Value) = (name, text);
    }

    /// <summary>Something that the learner says.</summary>
    public void ShowOwn(string text)
    {
        Show(Localisation.GetText("YOU"), text);
        _name.Colour = Palette.Accent;
        _ground.Surface = Surface.Strip with { Tight = TightCorner.BottomEnd };
    }

    protected override void Build()
    {
        var column = Object.Add<Column>();
        (column.Padding, column.Spacing) = (new Edges(Space.Wide, Space.Small - 2), 2);
        _ground = Object.Add<Background>();
        _ground.Surface = Surface.Strip with { Tight = TightCorner.TopStart };
        _name = this.AddChild<ShadedText>();
        _text = this.AddChild<ShadedText>();
        _name.Colour = Palette.TextSoft;
    }

    protected override void OnEnable()
    {
        ConfigManager.OnChange += ApplySize;
        ApplySize();
    }

    protected override void OnDisable() => ConfigManager.OnChange -= ApplySize;

    private void ApplySize()
    {
        float share = (int)Keys.CaptionsFontSizeMultiplier.Value / Percent;
        _name.Style = TypeStyle.Tag.At(TypeStyle.Tag.Size * share);
        _text.Style = TypeStyle.Caption.At(TypeStyle.Caption.Size * share);
        Box.MaxWidth = Math.Min(Widest ?? WidestOfAll, WidestAtFullSize * share);
    }
}
