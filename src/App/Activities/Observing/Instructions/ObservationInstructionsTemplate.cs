using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Activities.Observing.Instructions;

/// <summary>A frame along the lower edge that grows with what stands in it, so that the people to watch can be seen.</summary>
public sealed class ObservationInstructionsTemplate : StepTemplate
{
    private const float Width = 720;

    public override void Build(SceneObject root)
    {
        var frame = root.Box().AddPanel(Surface.Dialog).Sized(Width, 2 * Metrics.PanelPadding);
        if (AppSettings.Features.VR)
            frame.Pin(Anchor.Centre); // A headset shows little of what is below.
        else
            frame.Pin(Anchor.Bottom, y: Metrics.MarginY);
        root.Add(new ObservationInstructionsSequence
        {
            MainDialogUI = frame.Object.Add<DialogUI>(),
            Panels = new Dictionary<ObservationInstructionsPanelType, Template>
            {
                [ObservationInstructionsPanelType.VrTutorial] = new("VrTutorial", static panel =>
                    panel.Add(new ObservationVrTutorialPanelHandler { ObservationDialogUI = AddDialog<ObservationVrTutorialDialogUI>(panel) })),
                [ObservationInstructionsPanelType.Rules] = new("Rules", static panel =>
                    panel.Add(new ObservationRulesPanelHandler { ObservationDialogUI = AddDialog<ObservationRulesDialogUI>(panel) })),
            },
        });
    }

    private static T AddDialog<T>(SceneObject panel) where T : DialogUI, new() => panel.Add<Column>().AddChild<T>();
}
