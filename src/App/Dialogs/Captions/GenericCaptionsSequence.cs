/*
 * Plays its list as a coroutine, which ends at once if captions are off. Each text is shown for
 * its Duration and hidden before the next; the wait runs even when no captions UI is found.
 */
using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Captions;

/// <summary>Shows captions without a speaker, straight ahead of the learner.</summary>
public sealed class GenericCaptionsSequence : Sequence
{
    public IReadOnlyList<GenericCaption> GenericCaptions { get; set; } = [];

    private static CaptionsTarget? Target => ScriptTarget.Find(CaptionsTarget.DEFAULT_CAPTIONS_ID, warnIfMissing: false) as CaptionsTarget;

    protected override IEnumerator TimelineCR()
    {
        if (!AppSettings.CaptionsEnabled)
            yield break;
        foreach (var caption in GenericCaptions)
        {
            if (Target is { } target)
                target.DisplayCaptions(Localisation.GetText(caption.LocalisationID), target.GetGeneralCaptionTargetPosition(), true, "");
            else
                Log.Error("Captions", "Could not find captions UI.");
            yield return Wait.Seconds(caption.Duration);
            Target?.HideCaptions();
        }
    }

    /// <summary>
    /// If the sequence goes during a wait, TimelineCR may not reach its own hide, and the caption
    /// would stay.
    /// </summary>
    protected override void OnDestroy() => Target?.HideCaptions();
}
