using Mirevo.UI;

namespace Mirevo.Dialogs.Phone;

/// <summary>The learner's phone. It stands at the side, so that whoever is in the room stays in view.</summary>
public sealed class PhoneUI : DialogUI
{
    public const float Width = 304;

    private const float Rim = 2;

    /// <summary>What the phone shows; one child at a time.</summary>
    public Box Panels { get; private set; } = null!;

    /// <summary>For the ways to go on, below whatever the phone showed last. Hidden until then.</summary>
    public Column Foot { get; private set; } = null!;

    public void ShowPanel(Component panel)
    {
        foreach (var other in Panels.Object.Children)
            other.ActiveSelf = other == panel.Object;
    }

    protected override void Build()
    {
        base.Build();
        this.Sized(Width, Metrics.ScreenHeight - 2 * Metrics.MarginY).Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY);
        Object.Add<Background>().Surface = new Surface(Palette.PanelSolid, Radius.Panel, Palette.Line, Rim) { Depth = Depth.Panel };
        var body = this.AddColumn(Space.Normal).Fill(Space.Normal);
        Panels = body.AddChild<Box>("Panels").Grow();
        Foot = body.AddColumn(Space.Tiny);
        Foot.Object.ActiveSelf = false;
    }
}
