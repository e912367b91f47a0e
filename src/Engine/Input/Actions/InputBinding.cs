namespace Mirevo.Engine.Input.Actions;

/// <summary>What triggers an action. The learner can put another control in place of the authored one.</summary>
/// <param name="path">Device and control, written like <c>&lt;Keyboard&gt;/tab</c>.</param>
/// <param name="id">Tells the bindings of one action apart; the first may go without.</param>
public sealed class InputBinding(string path, string id = "")
{
    private string? _overridePath;
    private Control? _control;

    public string ID { get; } = id;

    public string Path { get; } = path;

    /// <summary>The learner's own choice; null for the authored path.</summary>
    public string? OverridePath
    {
        get => _overridePath;
        set
        {
            _overridePath = value;
            _control = null;
        }
    }

    public string EffectivePath => OverridePath ?? Path;

    internal Control ControlOf(InputState input) => _control ??= input.FindControl(EffectivePath) ?? Missing();

    private ValueControl Missing()
    {
        Log.Warning("Input", $"No device has the control {EffectivePath}");
        return new ValueControl(static () => Vector2.Zero);
    }
}
