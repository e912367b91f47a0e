using Mirevo.UI.Meters;

namespace Mirevo.SceneStaging.Screens.Layouts;

/// <summary>How fast somebody speaks, below its title. Scripts move the needle of the target "SpeechRate".</summary>
public sealed class SpeechRateSlide : SlideLayout
{
    protected override void Build()
    {
        base.Build();
        AddText(this, "title", TitleStyle);
        this.AddChild<Box>("SpeechRate").Grow().Object.Add(new SpeechRateGaugeUI { NumberStyle = TitleStyle, LabelStyle = TextStyle });
    }
}
