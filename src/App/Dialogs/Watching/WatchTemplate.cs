using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Watching;

/// <summary>Nothing lies over the scene but what the learner can do meanwhile.</summary>
public sealed class WatchTemplate : StepTemplate
{
    public override void Build(SceneObject root)
    {
        var takes = root.Box().AddChild<TakesPanel>("Takes");
        var skip = root.Box().AddButton(Localisation.GetText("steps/skip"), () => root.Get<WatchSequence>().RequestSkip(), icon: "skip_next");
        skip.Pin(Anchor.BottomRight, Metrics.MarginX, Metrics.MarginY);
        root.Add(new WatchSequence { TakesPanel = takes, SkipButton = skip });
    }
}
