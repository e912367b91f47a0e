using System.Globalization;
using Mirevo.Engine.Timing;

namespace Mirevo.UI.Meters;

/// <summary>
/// How fast somebody speaks, in words a minute. Scripts reach it by the name of its object: a number moves the needle, "reset"
/// takes it back.
/// </summary>
public sealed class SpeechRateGaugeUI : ScriptTarget
{
    private const string Reset = "reset";
    private const float MoveSeconds = 1;

    private Dial _dial = null!;
    private Text _text = null!;
    private ITween? _movement;

    /// <summary>Words a minute at both ends of the dial.</summary>
    public (float Min, float Max) WpmRange { get; init; } = (60, 200);

    public TypeStyle NumberStyle { get; init; } = TypeStyle.Number;

    public TypeStyle LabelStyle { get; init; } = TypeStyle.BodySmall;

    /// <summary>Where the needle stands: 0 at the start of the dial, 1 at its end. Speeds outside the range go beyond.</summary>
    public float Needle => _dial.Value;

    public static float Remap(float value, float from1, float to1, float from2, float to2) =>
        (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    public override void SetCommand(string command)
    {
        if (command.Equals(Reset, StringComparison.OrdinalIgnoreCase))
            Move(0, wpm: 0);
        else if (float.TryParse(command, CultureInfo.InvariantCulture, out float wpm) && float.IsFinite(wpm))
            Move(Remap(wpm, WpmRange.Min, WpmRange.Max, 0, 1), wpm);
        else
            MVLogger.Warning("Steps", $"{this} knows no command \"{command}\".");
    }

    protected override void OnCreate()
    {
        var panel = Object.GetOrAdd<Box>().AddColumn(Space.Hair).Pin(Anchor.Centre);
        panel.Align = Align.Centre;
        _dial = panel.AddChild<Dial>();
        _text = panel.AddText("0", NumberStyle);
        _text.Align = Align.Centre;
        panel.AddText(Localisation.GetText("wordsAMinute"), LabelStyle, Palette.TextSoft).Align = Align.Centre;
    }

    /// <summary>From wherever the needle is: a new command takes the place of the one before.</summary>
    private void Move(float goal, float wpm)
    {
        _movement?.Kill();
        _text.Value = $"{wpm:0}";
        _movement = Tween.Float(Needle, goal, MoveSeconds, value => _dial.Value = value).Ease(Ease.SineInOut).For(this);
    }
}
