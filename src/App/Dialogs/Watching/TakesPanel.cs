using Mirevo.UI;

namespace Mirevo.Dialogs.Watching;

/// <summary>Buttons for recordings of the same lines, the one that plays lit.</summary>
public sealed class TakesPanel : PopupUI
{
    public const int MostTakes = 3;

    private readonly List<Button> _takes = [];
    private Text _instruction = null!;
    private Row _buttons = null!;

    /// <param name="whenChosen">Gets the number of the take, from 0.</param>
    public void Fill(string instruction, IEnumerable<string> takes, Action<int> whenChosen, Action whenSkipped)
    {
        _instruction.Value = instruction;
        _instruction.Object.ActiveSelf = instruction.Length > 0;
        foreach (string take in takes)
        {
            int number = _takes.Count;
            var button = _buttons.AddButton(take, () => whenChosen(number));
            button.ChosenStyle = ControlStyle.Primary;
            _takes.Add(button);
        }
        _buttons.AddIconButton("skip_next", "steps/skip", whenSkipped, ControlStyle.Bare);
    }

    public void Highlight(int index)
    {
        for (int i = 0; i < _takes.Count; i++)
            _takes[i].IsChosen = i == index;
    }

    protected override void Build()
    {
        var column = Object.Add<Column>();
        (column.Padding, column.Spacing) = (Space.Small, Space.Tiny);
        Object.Add<Background>().Surface = Surface.Strip;
        this.Pin(Anchor.Top, y: Metrics.MarginY); // Below are captions, and the buttons to go on and back.
        _instruction = this.AddText("", colour: Palette.TextSoft);
        _buttons = this.AddRow(Space.Tiny);
    }
}
