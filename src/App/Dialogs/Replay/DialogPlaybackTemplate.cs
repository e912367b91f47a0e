/*
 * Builds the objects of the replay step and hands the bar and the question dialog to the sequence
 * that runs them.
 */
using Mirevo.SceneStaging.Swap;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Dialogs.Replay;

/// <summary>The replay bar, and a question before and after.</summary>
public sealed class DialogPlaybackTemplate : StepTemplate
{
    public override void Build(SceneObject root)
    {
        var question = root.Box().AddDialog<DialogUI>("Question");
        question.AddTexts();
        question.AddAnswers();
        // Added before the sequence, whose OnCreate looks for this controller on the same object.
        root.Add(new MirevoVfxController { EffectTemplate = MirevoVfx.Template });
        root.Add(new DialogPlaybackSequence { Controls = root.Box().AddChild<DialogPlaybackControlsUI>(), TextUI = question });
    }
}
