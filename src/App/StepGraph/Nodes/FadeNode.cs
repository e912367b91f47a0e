/*
 * Starts a fade on the active ScreenFade, if there is one, and leaves through "exit". OnEnter
 * leaves at once, or hands LeaveLater to the visit, which leaves after Duration.
 */
using Mirevo.Engine;

namespace Mirevo.StepGraph.Nodes;

/// <summary>Covers or uncovers the view.</summary>
public sealed class FadeNode : StepNode
{
    public enum Mode
    {
        FadeIn,
        FadeOut,
    }

    public Mode FadeMode { get; set; }

    /// <summary>Seconds.</summary>
    public float Duration { get; set; } = 0.5f;

    public bool AffectAudio { get; set; } = true;

    /// <summary>Otherwise the next step begins while the view still changes.</summary>
    public bool WaitForFade { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        if (FadeMode == Mode.FadeIn)
            ScreenFade.Active?.FadeIn(Duration, affectAudio: AffectAudio);
        else
            ScreenFade.Active?.FadeOut(Duration, affectAudio: AffectAudio);
        if (WaitForFade)
            Visit.Run(LeaveLater);
        else
            OnExit("exit");
    }

    private async Task LeaveLater(StepVisit visit)
    {
        // Waits for the time and not for the fade itself, so the step lasts as long even without
        // an active ScreenFade.
        await World.Current.Tasks.GameDelay(Duration, visit.Token);
        visit.OnExit("exit");
    }
}
