using Mirevo.UI.Meters;

namespace Mirevo.SceneStaging.Screens.Layouts;

/// <summary>How much time is left, below its title. Scripts set and start the target "Countdown".</summary>
public sealed class CountdownSlide : SlideLayout
{
    private static readonly TypeStyle _numberStyle = new(96, 112, Bold: true);

    protected override void Build()
    {
        base.Build();
        AddText(this, "title", TitleStyle);
        this.AddChild<Box>("Countdown").Grow().Object.Add(new CountdownClock { NumberStyle = _numberStyle });
    }
}
