using Mirevo.Controls;

namespace Mirevo.UI;

/// <summary>The buttons of a dialog; it fills them by their names.</summary>
public sealed class Answers : BoxComponent
{
    private const int MostButtons = 3;

    private readonly List<Button> _buttons = [];
    private Row _row = null!;

    /// <summary>The last button is what learners will mostly want.</summary>
    public bool EmphasisesLast { get; set; } = true;

    /// <summary>The last of the buttons that are there.</summary>
    public Button? Last => _buttons.FindLast(static button => button.Object.ActiveSelf);

    /// <summary>Suits the buttons that are there now.</summary>
    internal void Arrange()
    {
        var last = Last;
        foreach (var button in _buttons)
            button.Style = button == last && EmphasisesLast ? ControlStyle.Primary : ControlStyle.Secondary;
        Object.ActiveSelf = last is not null;
        PutInto(_row.Object);
        bool fits = _row.ContentWidth <= Box.Size.X + 1;
        _row.Object.ActiveSelf = fits;
        if (!fits)
            PutInto(Object); // Below each other.
    }

    protected override void Build()
    {
        var column = Object.Add<Column>();
        (column.Spacing, column.Padding) = (Space.Tiny, new Edges(0, Space.Normal, 0, 0));
        _row = this.AddRow(Space.Small, Align.End);
        for (int i = 0; i < MostButtons; i++)
        {
            int option = i;
            var button = _row.AddButton("", () => Press(option));
            button.Object.Name = $"Button{i + 1}";
            _buttons.Add(button);
        }
    }

    private void PutInto(SceneObject parent)
    {
        foreach (var button in _buttons)
            button.Object.SetParent(parent, keepWorld: false);
    }

    private void Press(int option)
    {
        // The second click of a double click would answer what comes next.
        if (UIInput.IsCoolingDown && !MVButton.ClickedThisFrame)
            return;
        UIInput.StartCoolDown();
        Object.FindInParents<DialogUI>()!.ButtonClicked(option);
    }
}
