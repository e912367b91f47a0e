namespace Mirevo.SceneStaging.Screens.Layouts;

/// <summary>The words of the term "words" below its title.</summary>
public sealed class WordCloudSlide : SlideLayout
{
    protected override void Build()
    {
        base.Build();
        AddText(this, "title", TitleStyle);
        this.AddChild<TVWordCloudController>("words").Grow();
    }
}
