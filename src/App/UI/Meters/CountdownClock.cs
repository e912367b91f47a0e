using System.Globalization;

namespace Mirevo.UI.Meters;

/// <summary>
/// Minutes and seconds that are left. Scripts reach it by the name of its object: a number of seconds sets it, "start" lets it
/// run and "stop" holds it. It stands still in a pause.
/// </summary>
public sealed class CountdownClock : ScriptTarget
{
    private const string Unset = "--:--";

    private Text? _text;
    private float _left;
    private bool _isRunning;

    public TypeStyle NumberStyle { get; init; } = TypeStyle.Number;

    /// <summary>How the time is written, such as "h':'mm':'ss". Empty for minutes and seconds.</summary>
    public string DisplayFormat { get; init; } = "";

    /// <summary>From where it counts. To set it holds the clock.</summary>
    public int Seconds
    {
        get;
        set
        {
            (field, _left, _isRunning) = (value, value, false);
            Show();
        }
    }

    public bool StartOnAwake { get; init; }

    public void StartCountdown() => (_left, _isRunning) = (Seconds, true);

    public void StopCountdown() => _isRunning = false;

    public override void SetCommand(string command)
    {
        if (int.TryParse(command, NumberStyles.None, CultureInfo.InvariantCulture, out int seconds))
            Seconds = seconds;
        else if (command.Equals("start", StringComparison.OrdinalIgnoreCase))
            StartCountdown();
        else if (command.Equals("stop", StringComparison.OrdinalIgnoreCase))
            StopCountdown();
        else
            MVLogger.Warning("Steps", $"{this} knows no command \"{command}\".");
    }

    protected override void OnCreate()
    {
        _text = Object.GetOrAdd<Box>().AddText(Unset, NumberStyle).Pin(Anchor.Centre);
        _text.Align = Align.Centre;
        if (Seconds > 0)
            Show();
    }

    protected override void OnStart()
    {
        if (StartOnAwake)
            StartCountdown();
    }

    protected override void Update()
    {
        if (!_isRunning)
            return;
        _left = Math.Max(0, _left - World.Clock.Delta);
        _isRunning = _left > 0;
        Show();
    }

    private void Show()
    {
        var left = TimeSpan.FromSeconds((int)_left);
        _text?.Value = DisplayFormat.Length > 0
            ? left.ToString(DisplayFormat, CultureInfo.InvariantCulture)
            : $"{(int)left.TotalMinutes:00}:{left.Seconds:00}";
    }
}
