/*
 * Keeps its object inactive while idle and fades a spinner with a label in or out whenever IsBusy
 * changes.
 */
using Mirevo.Engine.Timing;

namespace Mirevo.UI;

/// <summary>Says that something takes a moment. It fades, so that one hardly sees it when it is quick.</summary>
public sealed class BusySign : BoxComponent
{
    private const float FadeTime = 0.3f;
    private const float Ring = 32;

    private Group _group = null!;

    public Text Label { get; private set; } = null!;

    public bool IsBusy
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Object.ActiveSelf = true;
            // The fade starts from the present opacity, so a change halfway does not jump. Its end
            // reads IsBusy afresh: if work has begun again during a fade-out, the object stays
            // active.
            Tween.Float(_group.Opacity, value ? 1 : 0, FadeTime, share => _group.Opacity = share)
                .Unscaled().For(this).Then(() => Object.ActiveSelf = IsBusy);
        }
    }

    protected override void Build()
    {
        _group = Object.Add<Group>();
        _group.Opacity = 0;
        var row = Object.Add<Row>();
        (row.Padding, row.Spacing) = (Space.Large, Space.Normal);
        Object.Add<Background>().Surface = Surface.Panel;
        this.AddChild<Spinner>().Sized(Ring, Ring);
        Label = this.AddText("", TypeStyle.Heading);
        Object.ActiveSelf = false;
    }
}
