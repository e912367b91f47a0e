using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Captions;

/// <summary>
/// Shows what is being said: on the lower part of the screen, or with a headset beside whoever speaks. Callers ask
/// <see cref="AppSettings.CaptionsEnabled"/> first.
/// </summary>
public sealed class CaptionsTarget : ScriptTarget
{
    public const string DEFAULT_CAPTIONS_ID = "CaptionsUI";

    /// <param name="positionBetween">Where the speaker is, or <see cref="GetGeneralCaptionTargetPosition"/>.</param>
    /// <param name="isGeneric">Nobody speaks, so it stays in front of the learner.</param>
    /// <param name="avatarName">Empty for none.</param>
    public void DisplayCaptions(string textToDisplay, Vector3 positionBetween, bool isGeneric, string avatarName)
    {
    }

    /// <summary>A point straight ahead of the learner, as far away as the last caption.</summary>
    public Vector3 GetGeneralCaptionTargetPosition() => default;

    public void HideCaptions()
    {
    }

    public void ShowCaptions()
    {
    }

    /// <summary>Until <see cref="ShowIfBeingUsed"/>, whatever panels close meanwhile.</summary>
    public void TemporarilyHide()
    {
    }

    public void ShowIfBeingUsed()
    {
    }

    /// <summary>Where somebody else needs its place on the screen, from the middle of the lower edge in reference pixels.</summary>
    public void Adjust2DPosition(Vector2 newAnchoredPosition)
    {
    }

    public void ResetPositionToOriginal()
    {
    }
}
