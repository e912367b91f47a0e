using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Events;

namespace Mirevo.UI.Lists;

/// <summary>Columns side by side, of which a few can be used. The row moves along as a whole.</summary>
internal sealed class ColumnRow : PageView, IPressHandler
{
    private const float NeighbourStrength = 0.5f;

    /// <summary>Columns that can be used at once.</summary>
    public int Count { get; set; } = 1;

    /// <summary>The columns beside them can be seen, too.</summary>
    public bool ShowsNeighbours { get; set; }

    /// <summary>With the number of the column.</summary>
    public Signal<int> NeighbourPressed { get; } = new();

    public bool IsInteractable => ShowsNeighbours;

    private float Distance => Pages[0].Box.Size.X + Object.Get<Row>().Spacing;

    public override void JumpTo(int page)
    {
        World.Tweens.Kill(this);
        Box.Shift = new Vector2(-page * Distance, 0);
        for (int i = 0; i < Pages.Count; i++)
            Pages[i].SetStrength(StrengthOf(i, page));
    }

    public override Tween<float> Turn(int from, int to)
    {
        World.Tweens.Kill(this);
        for (int i = 0; i < Pages.Count; i++)
            Pages[i].FadeTo(StrengthOf(i, to));
        float seconds = UserInterface.Of(World).ReducesMotion ? 0 : Motion.Page;
        return Tween.Float(Box.Shift.X, -to * Distance, seconds, x => Box.Shift = new Vector2(x, 0)).Unscaled().For(this);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
    }

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    // Columns that cannot be used let presses through to their row.
    public void OnClick(PointerEvent pointer)
    {
        float x = pointer.On(Box).X;
        NeighbourPressed.Raise((int)((Box.IsRightToLeft ? Box.Size.X - x : x) / Distance));
    }

    private float StrengthOf(int column, int page)
    {
        if (column >= page && column < page + Count)
            return 1;
        bool isNeighbour = column == page - 1 || column == page + Count;
        return ShowsNeighbours && isNeighbour ? NeighbourStrength : 0;
    }
}
