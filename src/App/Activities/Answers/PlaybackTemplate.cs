/*
 * Builds what a replay needs in the scene: the effect controller, a skip button and the dialog for
 * an answer without a voice, the latter two handed to the PlaybackSequence that is added last.
 */
using Mirevo.SceneStaging.Swap;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Activities.Answers;

/// <summary>A replay, with a way to leave it early.</summary>
public sealed class PlaybackTemplate : StepTemplate
{
    public override IEnumerable<string> Terms => [MirevoSequence.TitleTerm, MirevoSequence.TextTerm];

    public override void Build(SceneObject root)
    {
        root.Add(new MirevoVfxController { EffectTemplate = MirevoVfx.Template });
        // The sequence is looked up when the button is pressed and not here, because it joins the
        // root only at the end of this method.
        var skip = root.Box().AddButton(
            Localisation.GetText("steps/skip"), () => root.Get<PlaybackSequence>().Skip(), icon: "skip_next");
        skip.Pin(Anchor.BottomRight, Metrics.MarginX, Metrics.MarginY);
        skip.Object.ActiveSelf = false;
        var problem = root.Box().AddDialog<DialogUI>("No voice");
        problem.AddTexts();
        problem.AddAnswers();
        problem.PopulateWithLocalisationIDs("playback/noVoice/title", "playback/noVoice/text", "playback/noVoice/leave", "playback/noVoice/watch");
        root.Add(new PlaybackSequence { SkipButton = skip, NoVoiceRecordedPopup = problem });
    }
}
