using System.Globalization;
using Mirevo.Engine.Drawing;
using Mirevo.UI.Placement;
using SkiaSharp;

namespace Mirevo.StartUp.Headset;

/// <summary>A tape between two points in the room, with its length.</summary>
public sealed class MeasuringTape : Component
{
    /// <summary>Metres in a reference pixel of the label, for each metre that it is away.</summary>
    private const float LabelScale = 0.0012f;

    private SceneObject _measure = null!;
    private Material _material = null!;
    private SceneObject _label = null!;
    private Group _labelGroup = null!;
    private Text _text = null!;
    private (Transform From, Transform To)? _points;
    private (Vector3 From, Vector3 To) _ends;

    /// <summary>Metres.</summary>
    public float Height { get; init; } = 0.05f;

    /// <summary>Turns the tape, which looks along its way, into sight. In degrees.</summary>
    public Vector3 RotOffset { get; init; } = new(0, 90, 0);

    /// <summary>Metres between which it can be seen.</summary>
    public (float Min, float Max) MinmaxDistance { get; init; } = (0.15f, 0.5f);

    /// <summary>Metres over which it vanishes outside of them.</summary>
    public float FadeOutDistance { get; init; } = 0.02f;

    /// <summary>{0} stands for whole centimetres. Empty for a tape without a label.</summary>
    public string TextFormat { get; set; } = "Should Width\n{0} cm";

    /// <summary>Metres.</summary>
    public float Length { get; private set; }

    public string Label => _text.Value;

    /// <summary>From 0 to 1.</summary>
    public float Opacity { get; private set; }

    public void SetPoints(Vector3 from, Vector3 to) => (_points, _ends) = (null, (from, to));

    /// <summary>Follows them from now on.</summary>
    public void SetPoints(Transform from, Transform to) => _points = (from, to);

    protected override void OnCreate()
    {
        _measure = new SceneObject("Tape", Object);
        _material = new Material(Shader.Unlit) { Texture = Picture(), Blending = Blending.Transparent, DoubleSided = true, AlwaysOnTop = true };
        _measure.Add(new MeshRenderer { Mesh = MeshShapes.Quad(), Materials = [_material], CastsShadow = false });
        _label = new SceneObject("Label", Object);
        var canvas = _label.Add<Canvas>();
        canvas.IsInRoom = true;
        canvas.Sized(300, 60);
        _labelGroup = canvas.AddChild<Group>().Fill();
        _text = _labelGroup.AddText("", TypeStyle.Title);
        _text.Align = Align.Centre;
        _text.Fill();
    }

    protected override void Update()
    {
        if (_points is var (from, to))
            _ends = (from.Position, to.Position);
        Length = Vector3.Distance(_ends.From, _ends.To);
        var middle = (_ends.From + _ends.To) / 2;
        Transform.Place(middle, Angles.Look(_ends.From - middle, Vector3.UnitY) * Angles.FromEuler(RotOffset));
        _measure.Transform.LocalScale = new Vector3(Length, Height, 1);
        _text.Value = string.Format(CultureInfo.CurrentCulture, TextFormat, (int)(Length * 100));
        PlaceLabel(middle);
        Fade();
    }

    /// <summary>Above the tape, readable from where the learner is.</summary>
    private void PlaceLabel(Vector3 middle)
    {
        _label.Transform.Position = middle + (Vector3.UnitY * (Height + 0.02f));
        if (Camera.Main is not { } eyes)
            return;
        PositionHelper.UIBillboard(_label.Transform, eyes.Transform.Position);
        _label.Transform.LocalScale = new Vector3(LabelScale * Vector3.Distance(eyes.Transform.Position, middle));
    }

    private void Fade()
    {
        float fadeIn = Math.Clamp((Length - (MinmaxDistance.Min - FadeOutDistance)) / FadeOutDistance, 0, 1);
        float fadeOut = Math.Clamp((Length - MinmaxDistance.Max) / FadeOutDistance, 0, 1);
        Opacity = fadeIn * (1 - fadeOut);
        _material.Colour = new Vector4(1, 1, 1, Opacity);
        _labelGroup.Opacity = Opacity;
    }

    /// <summary>A line between two ends, as plans have it.</summary>
    private static Texture Picture()
    {
        using var bitmap = new SKBitmap(new SKImageInfo(512, 64, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        using var paint = new SKPaint { Color = Palette.Accent, IsAntialias = true };
        canvas.DrawRoundRect(0, 27, 512, 10, 5, 5, paint);
        canvas.DrawRoundRect(0, 4, 10, 56, 5, 5, paint);
        canvas.DrawRoundRect(502, 4, 10, 56, 5, 5, paint);
        return new Texture(bitmap.Width, bitmap.Height, bitmap.Bytes) { HasMipmaps = true };
    }
}
