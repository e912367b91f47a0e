using System.Collections;
using Mirevo.Dialogs;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;
using Mirevo.UI.Placement;

namespace Mirevo.DevTools.Overlays;

/// <summary>Skips the step that it goes along with, if that has a way out for it.</summary>
public sealed class SkipButton : StepAddon
{
    /// <summary>Seconds in which the press can be seen.</summary>
    private const float Delay = 0.3f;

    /// <summary>For learners, too, not only in developer mode.</summary>
    public bool EnabledOutsideEditor { get; set; }

    protected override void OnStart()
    {
        bool isWanted = EnabledOutsideEditor || Keys.DeveloperMode.Value;
        if (!isWanted || StepSequencer.Instance?.CurrentStep?.FindLink("skip") is null)
            return;
        this.AddButton(Localisation.GetText("steps/skip"), () => StartRoutine(SkipCR()))
            .Object.Add(new FreePlace { Wanted = Anchor.TopLeft }); // Answers may need the whole lower edge.
    }

    private static IEnumerator SkipCR()
    {
        yield return Wait.RealSeconds(Delay);
        AnimationManager.Instance?.Interrupt();
        StepSequencer.Instance?.CurrentStep?.OnSkip();
    }
}
