using System.Globalization;

namespace Mirevo.UI.Meters;

/// <summary>
/// Minutes and seconds that are left. Scripts reach it by the name of its object: a number of seconds sets it, "start" lets it
/// run and "stop" holds it. It stands still in a pause.
/// </summary>
public sealed class CountdownClock : ScriptTarget
{
    private const string Unset = "--:--";

    private Text _text = null!;
    private float _seconds;
    private float _left;
    private bool _isRunning;

    public TypeStyle NumberStyle { get; init; } = TypeStyle.Number;

    public override void SetCommand(string command)
    {
        if (int.TryParse(command, NumberStyles.None, CultureInfo.InvariantCulture, out int seconds))
            Set(seconds);
        else if (command.Equals("start", StringComparison.OrdinalIgnoreCase))
            (_left, _isRunning) = (_seconds, true);
        else if (command.Equals("stop", StringComparison.OrdinalIgnoreCase))
            _isRunning = false;
        else
            MVLogger.Warning("Steps", $"{this} knows no command \"{command}\".");
    }

    protected override void OnCreate()
    {
        _text = Object.GetOrAdd<Box>().AddText(Unset, NumberStyle).Pin(Anchor.Centre);
        _text.Align = Align.Centre;
    }

    protected override void Update()
    {
        if (!_isRunning)
            return;
        _left = Math.Max(0, _left - World.Clock.Delta);
        _isRunning = _left > 0;
        Show(_left);
    }

    private void Set(int seconds)
    {
        (_seconds, _left, _isRunning) = (seconds, seconds, false);
        Show(seconds);
    }

    private void Show(float seconds) => _text.Value = $"{(int)seconds / 60:00}:{(int)seconds % 60:00}";
}
