/*
 * Lays a menu over the whole canvas of its dropdown. Open sets the owner before it calls Show,
 * which reads the field's place and the options from it. A press on the PressArea only destroys
 * the menu, while cancelling and choosing also hand the selection back to the dropdown. A choice
 * then goes to the owner's Chosen, which updates the text and tells listeners.
 */
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Painting;
using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>The open menu of a dropdown, above all else on its canvas. A press beside it closes it.</summary>
internal sealed class DropdownMenu : BoxComponent, ICancelHandler
{
    private const int MostRows = 7;

    private Dropdown _owner = null!;

    public static DropdownMenu Open(Dropdown owner)
    {
        var menu = owner.Box.Canvas!.AddChild<DropdownMenu>().Fill();
        menu._owner = owner;
        menu.Show();
        return menu;
    }

    public void OnCancel()
    {
        Object.Destroy();
        UserInterface.Of(World).Selection.Select(_owner.Object);
    }

    protected override void Build() => Object.Add<PressArea>().Clicked.Add(Object.Destroy);

    /// <summary>
    /// Needs at least one option, which the dropdown checks before opening: with none, the clamp
    /// below would get the limits 0 and -1, and Math.Clamp throws.
    /// </summary>
    private void Show()
    {
        var field = _owner.Box.ToCanvas.Map(_owner.Box.Area);
        float height = Math.Min(MostRows, _owner.Options.Count) * Metrics.Row + 2 * Metrics.StripPadding;
        bool fitsBelow = field.Bottom + Space.Hair + height <= Box.Size.Y;
        float top = fitsBelow ? field.Bottom + Space.Hair : Math.Max(0, field.Top - Space.Hair - height);
        // Right to left, the distance counts from the right edge: on a canvas 1000 wide, a field
        // from 600 to 800 gives 200.
        float start = Box.IsRightToLeft ? Box.Size.X - field.Right : field.Left;
        float barMargin = _owner.Options.Count > MostRows ? Metrics.StripPadding : 0;
        var frame = this.AddPanel(Surface.Menu, new Edges(0, barMargin, barMargin, barMargin))
            .Sized(field.Width, height).Pin(Anchor.TopLeft, start, top);
        var list = frame.AddChild<ScrollView>().Grow();
        list.Content.Padding = Metrics.StripPadding; // Room for the ring around the row that the keyboard is on.
        for (int i = 0; i < _owner.Options.Count; i++)
            AddRow(list, i);
        // Nothing may be chosen yet, or what is no longer there.
        var current = list.Content.Object.Children[Math.Clamp(_owner.Chosen, 0, _owner.Options.Count - 1)];
        list.Reveal(current.Box());
        UserInterface.Of(World).Selection.Select(current);
    }

    private void AddRow(ScrollView list, int option)
    {
        var row = list.Content.AddButton(ControlStyle.MenuRow, () => Choose(option)).Sized(height: Metrics.Row);
        row.Object.Add<Row>().Padding = new Edges(Space.Tiny, 0);
        row.AddText(_owner.Options[option]).IsLiteral = true;
        row.AddSpace();
        if (option == _owner.Chosen)
            row.AddIcon("check", colour: Palette.Accent);
    }

    private void Choose(int option)
    {
        // The selection goes back first, so that a listener to Changed which selects something
        // else has the last word.
        OnCancel();
        _owner.Chosen = option;
    }
}
