/*
 * Shows the captions of the line that plays through the script target named by _captionsID, at its
 * speaker's position or, without a speaking avatar, at a general one.
 */
using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Speaking;
using Mirevo.Engine;

namespace Mirevo.Dialogs;

/// <content>What is said can be read. Some captions are shown even to those who have switched captions off.</content>
public sealed partial class AnimationManager
{
    private string _captionsID = CaptionsTarget.DEFAULT_CAPTIONS_ID;

    private void ShowCaptions(CaptionCues captions)
    {
        // Several captions may have come due since the last frame; the last one taken decides what
        // is seen.
        while (captions.TryTake(CurrentPlayTime, out var caption))
        {
            if (AppSettings.CaptionsEnabled || caption.AlwaysShow)
                Show(caption.Part);
            else
                HideCaptions();
        }
    }

    private void Show(string text)
    {
        if (ScriptTarget.Find(_captionsID) is not CaptionsTarget target)
            Log.Error("Dialogs", "Could not find captions UI.");
        else if (SpeakingAvatar is { } speaker)
            target.DisplayCaptions(text, speaker.Transform.Position, isGeneric: false, _speaker.Name);
        else
            target.DisplayCaptions(text, target.GetGeneralCaptionTargetPosition(), isGeneric: true, _speaker.Caller);
    }

    /// <summary>
    /// Having nothing to hide is no error, so unlike Show this asks for no warning about a missing
    /// target.
    /// </summary>
    private void HideCaptions() => (ScriptTarget.Find(_captionsID, warnIfMissing: false) as CaptionsTarget)?.HideCaptions();
}
