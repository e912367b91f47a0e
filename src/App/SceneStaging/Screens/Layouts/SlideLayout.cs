using Mirevo.StepGraph.Files;

namespace Mirevo.SceneStaging.Screens.Layouts;

/// <summary>
/// How a slide of a unit looks: "Agenda" for AgendaSlide. Its texts are the terms below that of the slide, by the names of their
/// objects.
/// </summary>
public abstract class SlideLayout : BoxComponent
{
    protected static TypeStyle TitleStyle { get; } = new(34, 40, Bold: true);

    protected static TypeStyle TextStyle { get; } = new(28, 34);

    /// <returns>Null if there is none of this name.</returns>
    public static SlideLayout? Make(string name) => Kinds<SlideLayout>.Make($"{name}Slide");

    protected override void Build()
    {
        var column = Object.Add<Column>();
        (column.Padding, column.Spacing) = (new Edges(Space.Large, Space.Normal), Space.Tiny);
    }

    /// <summary>An empty text with a name; the animation "appear" brings one after the other.</summary>
    /// <param name="place">From 0.</param>
    protected static Text AddText(Component parent, string name, TypeStyle style, int place = 0)
    {
        var text = parent.AddText("", style, Palette.Text);
        text.Object.Name = name;
        text.Object.Add(new TVAnimator
        {
            AnimationData = [new() { ID = "appear", AnimationType = TVAnimator.AnimationType.Fade, Duration = Motion.Veil, Delay = place * 0.4f }],
        });
        return text;
    }
}
