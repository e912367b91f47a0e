/*
 * Builds the panel with the scrolling text and two speed buttons. The buttons and the stick, which
 * AutocueController reads, give the same commands; TVAutocue receives them, changes its speed, and
 * scrolls the view from the start of a recording until it stops.
 */
using Mirevo.StepGraph;

namespace Mirevo.Activities.Teleprompter;

/// <summary>An add-on of a recording: a text that the learner reads while they look ahead, beside whom they talk to.</summary>
public sealed class TeleprompterTemplate : StepTemplate
{
    private const float Width = 280;
    private const float Height = 232;

    public string Term { get; set; } = "";

    public override IEnumerable<string> Terms => [Term];

    public override void Build(SceneObject root)
    {
        var panel = root.Box().AddPanel(Surface.Strip, new Edges(Space.Normal, Space.Small)).Sized(Width)
            .Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY);
        var view = panel.AddChild<ScrollView>().Sized(height: Height);
        view.Content.AddText(Localisation.GetText(Term), TypeStyle.Heading);
        var speed = panel.AddRow(Space.Tiny);
        // The button does not know the autocue: its command reaches each enabled TVAutocue of the
        // current world.
        speed.AddIconButton("remove", "teleprompter/slower", static () => AutocueController.ControllerButtonPressed(AutocueController.Down));
        speed.AddIconButton("add", "teleprompter/faster", static () => AutocueController.ControllerButtonPressed(AutocueController.Up));
        root.Add<AutocueController>();
        root.Add(new TVAutocue { ScrollView = view });
    }
}
