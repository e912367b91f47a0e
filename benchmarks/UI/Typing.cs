using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Benchmarks.UI;

/// <summary>A letter more in a text on a full panel.</summary>
public sealed class Typing : InterfaceBenchmark
{
    private Text? _text;

    public override string Name => "ui-typing";

    protected override void Build(Canvas canvas) => _text = FullPanel.On(canvas).AddText("");

    protected override void Change() => _text!.Value = _text.Value.Length < 60 ? _text.Value + "a" : "";
}
