using Mirevo.Engine.UI.Events;

namespace Mirevo.DevTools.Animations;

/// <summary>A line of speech from its start to its end, with a button for each direction in it and the head that plays it.</summary>
public sealed class DirectionTimeline : BoxComponent, IPressHandler
{
    private const float Height = 48;
    private const float IconSize = 28;
    private const float HeadWidth = 12;

    /// <summary>So much shorter than the ground on both sides that the first and the last direction lie on it.</summary>
    private Box _line = null!;
    private Box _events = null!;
    private Button _head = null!;

    /// <summary>With the place that was pressed: 0 at the start, 1 at the end.</summary>
    public Signal<float> Clicked { get; } = new();

    /// <summary>With the number of the direction, from 0.</summary>
    public Signal<int> DirectionPressed { get; } = new();

    /// <summary>The head is what presses on the line move.</summary>
    public bool MoveHead { get => _head.IsChosen; private set => _head.IsChosen = value; }

    public bool IsInteractable => true;

    public void PlaceHead(float share) => Place(_head, Anchor.Left, share, HeadWidth);

    /// <param name="shares">Where each direction is.</param>
    /// <param name="current">The one that is edited.</param>
    public void ShowDirections(IReadOnlyList<float> shares, int current)
    {
        Scenegraph.DestroyImmediateChildren(_events.Object);
        for (int i = 0; i < shares.Count; i++)
        {
            int number = i;
            var icon = _events.AddButton(ControlStyle.Card, () =>
            {
                MoveHead = false;
                DirectionPressed.Raise(number);
            }).Sized(IconSize, IconSize);
            icon.ChosenStyle = ControlStyle.Primary;
            icon.IsChosen = i == current && !MoveHead;
            icon.AddText($"{i + 1}", TypeStyle.Tag).Pin(Anchor.Centre);
            Place(icon, Anchor.BottomLeft, shares[i], IconSize); // The head stands out above it.
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
    }

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    public void OnClick(PointerEvent pointer) => Clicked.Raise(Math.Clamp(pointer.On(_line).X / _line.Size.X, 0, 1));

    protected override void Build()
    {
        this.Sized(height: Height);
        Object.Add<Background>().Surface = Surface.Inset;
        _line = this.AddChild<Box>("Line").Fill(new Edges(IconSize / 2, 0));
        _head = _line.AddButton(ControlStyle.Secondary, SelectHead).Sized(HeadWidth, Height);
        _head.ChosenStyle = ControlStyle.Primary;
        _events = _line.AddChild<Box>("Events").Fill();
        PlaceHead(0);
    }

    private void Place(Button button, Anchor anchor, float share, float width) =>
        button.Pin(anchor, Math.Clamp(share, 0, 1) * _line.Size.X - width / 2);

    private void SelectHead()
    {
        MoveHead = true;
        foreach (var icon in _events.Object.FindAllInChildren<Button>())
            icon.IsChosen = false;
    }
}
