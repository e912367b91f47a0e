using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Does something when it is pressed. It can hold anything: a word, an icon, a whole card.</summary>
public sealed class Button : Control
{
    private ControlStyle _style = ControlStyle.Secondary;
    private ControlStyle? _chosenStyle;
    private bool _isChosen;

    public Signal Clicked { get; } = new();

    public ControlStyle Style { get => _style; set => Change(ref _style, value); }

    /// <summary>Replaces the style while <see cref="IsChosen"/>.</summary>
    public ControlStyle? ChosenStyle { get => _chosenStyle; set => Change(ref _chosenStyle, value); }

    /// <summary>The one of several that counts now, such as an open tab.</summary>
    public bool IsChosen { get => _isChosen; set => Change(ref _isChosen, value); }

    public override SKColor Ink => Look.Ink;

    /// <summary>The first text on it.</summary>
    public Text Label => Object.FindInChildren<Text>(inactive: true)
        ?? throw new InvalidOperationException($"{this} has no text.");

    /// <summary>For what it is called, if no text on it says so.</summary>
    public string Term { get; set; } = "";

    /// <summary>What it is called, in the learner's language.</summary>
    public string Word =>
        Term.Length > 0 ? UserInterface.Of(World).Translate(Term) : Object.FindInChildren<Text>()?.Value ?? "";

    private ControlLook Look => (IsChosen ? ChosenStyle ?? Style : Style)[State];

    public override void Paint(SKCanvas canvas, SKRect bounds) => Paint(canvas, bounds, Look.Surface);

    protected override void OnCreate() => UserInterface.Of(World).ButtonMade.Raise(this);

    protected override void Act() => Clicked.Raise();
}
