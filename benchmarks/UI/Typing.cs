/*
 * Sends the selected field one keystroke in every timed frame, so that its text is never the same
 * twice running.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Benchmarks.UI;

/// <summary>A letter more in a text field on a full panel.</summary>
public sealed class Typing : InterfaceBenchmark
{
    private TextField? _field;

    public override string Name => "ui-typing";

    protected override void Build(Canvas canvas)
    {
        _field = FullPanel.On(canvas).AddChild<TextField>();
        _field.OnSelect(byKeyboard: false);
    }

    protected override void Change()
    {
        _field!.OnKey(new Keystroke(Key.None, KeyModifiers.None, "a"));
        // The 60th letter empties the field before the refresh, so the lengths shown run from 0 to
        // 59.
        if (_field.Value.Length == 60)
            _field.Value = "";
    }
}
