using Mirevo.Controls;
using SkiaSharp;

namespace Mirevo.Accessibility;

/// <summary>With speech control, a sign below every button shows the word that presses it.</summary>
public sealed class ButtonLabelManager : Component
{
    private readonly Dictionary<SceneObject, ButtonLabel> _labels = [];
    private bool _isOutdated;

    /// <summary>Also for those who use a mouse.</summary>
    public bool ShowLabelsOverride { get; set; }

    /// <summary>The first word, or two where another button begins with the same.</summary>
    public static string WordsOf(string phrase, bool useTwoWords)
    {
        string[] words = phrase.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        return TextUtils.StripPunctuation(string.Join(' ', words.Take(useTwoWords ? 2 : 1))).ToLowerInvariant();
    }

    protected override void OnEnable()
    {
        UIInput.ButtonListChanged += Note;
        ConfigManager.OnChange += Note;
        Note();
    }

    protected override void OnDisable()
    {
        UIInput.ButtonListChanged -= Note;
        ConfigManager.OnChange -= Note;
    }

    /// <summary>Buttons come one after the other; one look for all of them is enough.</summary>
    protected override void LateUpdate()
    {
        if (!_isOutdated)
            return;
        _isOutdated = false;
        var buttons = AppSettings.HearsCommands || ShowLabelsOverride ? UIInput.ButtonInfos : [];
        foreach (var (button, label) in _labels.ToArray())
        {
            if (buttons.Any(info => info.Button == button))
                continue;
            _labels.Remove(button);
            if (label.Exists())
                label.Object.Destroy();
        }
        var placed = new List<ButtonLabel>();
        foreach (var info in buttons)
        {
            var label = LabelOf(info.Button);
            label.Show(info);
            if (placed.Exists(label.Covers))
                label.PlaceAbove();
            placed.Add(label);
        }
    }

    private void Note() => _isOutdated = true;

    private ButtonLabel LabelOf(SceneObject button)
    {
        if (_labels.TryGetValue(button, out var label) && label.Exists())
            return label;
        return _labels[button] = new SceneObject(nameof(ButtonLabel), button).Add<ButtonLabel>();
    }
}

/// <summary>The sign of one button. It takes no room there, and no presses.</summary>
public sealed class ButtonLabel : BoxComponent
{
    private Background _ground = null!;
    private Text _text = null!;

    private SKRect Area
    {
        get
        {
            var corner = -Box.FromCanvas(Vector2.Zero);
            return SKRect.Create(corner.X, corner.Y, Box.Size.X, Box.Size.Y);
        }
    }

    internal void Show(ButtonInfo info)
    {
        var button = info.Button.Get<MVButton>();
        _text.Value = ButtonLabelManager.WordsOf(info.PhraseKey, button.UseTwoWords);
        Object.Transform.LocalScale = new Vector3(button.ScaleFactor, 1);
        this.Pin(Anchor.Bottom, button.PositionOffset.X, -Metrics.IconSmall / 2 - button.PositionOffset.Y);
        Object.ActiveSelf = _text.Value.Length > 0;
    }

    internal bool Covers(ButtonLabel other) =>
        Object.ActiveInTree && other.Object.ActiveInTree && Box.Canvas == other.Box.Canvas && Area.IntersectsWith(other.Area);

    /// <summary>Small buttons stand closer together than their words.</summary>
    internal void PlaceAbove() => this.Pin(Anchor.Top, Box.Position.X, -Metrics.IconSmall / 2);

    /// <summary>The word of a button that rests is as pale as its own label, which no light ground would show.</summary>
    protected override void LateUpdate()
    {
        var ground = Object.Parent?.Find<Control>() is { IsInteractable: false } ? Surface.Chip : Surface.ChipAccent;
        if (_ground.Surface != ground)
            _ground.Surface = ground;
    }

    protected override void Build()
    {
        Box.IsFree = true;
        Object.Add<Group>().LetsPressesThrough = true;
        var row = Object.Add<Row>();
        row.Padding = new Edges(Space.Hair, 0);
        _ground = Object.Add<Background>();
        _ground.Surface = Surface.ChipAccent;
        _text = this.AddText("", TypeStyle.Tag, Palette.TextOnLight);
    }
}
