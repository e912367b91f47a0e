using Mirevo.UI;
using SkiaSharp;

namespace Mirevo.Dialogs.Captions;

/// <summary>What somebody says, with their name above it. The learner sets how large it is.</summary>
public sealed class CaptionBox : BoxComponent
{
    private const float Percent = 100;
    private const float WidestOfAll = Metrics.ScreenWidth - 2 * Metrics.MarginX;
    private const float WidestAtFullSize = 640;

    private static readonly Surface _ofOthers = Surface.Strip with { Tight = TightCorner.TopStart };
    private static readonly Surface _own = Surface.Strip with { Tight = TightCorner.BottomEnd };

    private Background _ground = null!;
    private Text _name = null!;
    private Text _text = null!;
    private SKColor _nameColour;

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

    /// <summary>Off, the text stands on the room, which may be light or dark. Null for what the learner has set.</summary>
    public bool? HasGround
    {
        private get;
        set
        {
            field = value;
            ApplyGround();
        }
    }

    /// <param name="name">Empty for none.</param>
    public void Show(string name, string text) => Show(name, text, Palette.TextSoft, _ofOthers);

    /// <summary>Something that the learner says.</summary>
    /// <param name="isGrowing">They are still saying it.</param>
    public void ShowOwn(string text, bool isGrowing = false) =>
        Show(Localisation.GetText("YOU"), text, Palette.Accent, _own, isGrowing);

    protected override void Build()
    {
        var column = Object.Add<Column>();
        (column.Padding, column.Spacing) = (new Edges(Space.Wide, Space.Small - 2), 2);
        Object.Add<Group>().LetsPressesThrough = true;
        Object.Add<GivesWay>();
        _ground = Object.Add<Background>();
        _ground.Surface = _ofOthers;
        _name = this.AddText("", TypeStyle.Tag);
        _text = this.AddText("", TypeStyle.Caption);
    }

    protected override void OnEnable()
    {
        ConfigManager.OnChange += ApplySettings;
        ApplySettings();
    }

    protected override void OnDisable() => ConfigManager.OnChange -= ApplySettings;

    private void Show(string name, string text, SKColor nameColour, Surface ground, bool isGrowing = false)
    {
        _text.IsGrowing = isGrowing;
        _name.Object.ActiveSelf = name.Length > 0;
        (_name.Value, _nameColour, _text.Value) = (name, nameColour, text);
        ColourName();
        if (_ground.Surface != ground)
            _ground.Surface = ground;
        ApplyWidth();
    }

    private void ColourName() => _name.Colour = _ground.Enabled ? _nameColour : Palette.Text;

    private void ApplySettings()
    {
        ApplyGround();
        ApplySize();
    }

    private void ApplyGround()
    {
        _ground.Enabled = HasGround ?? Keys.CaptionsBackground.Value;
        _name.Outline = _text.Outline = _ground.Enabled ? null : Palette.Ink;
        ColourName();
    }

    private void ApplySize()
    {
        float share = (int)Keys.CaptionsFontSizeMultiplier.Value / Percent;
        _name.Style = TypeStyle.Tag.At(TypeStyle.Tag.Size * share);
        _text.Style = TypeStyle.Caption.At(TypeStyle.Caption.Size * share);
        ApplyWidth();
    }

    /// <summary>Lines of about the same length are read faster, and hide less of the room.</summary>
    private void ApplyWidth()
    {
        float widest = Widest ?? Math.Min(WidestOfAll, WidestAtFullSize * _text.Style.Size / TypeStyle.Caption.Size);
        Box.Width = _text.IsGrowing ? widest : null;
        Box.MaxWidth = _text.IsGrowing ? widest : Math.Min(widest, FindNeeded(widest));
    }

    private float FindNeeded(float widest) =>
        Math.Max(_name.ContentWidth, _text.NarrowestWidth(widest - 2 * Space.Wide)) + 2 * Space.Wide;
}
