/*
 * Builds a small panel in the room that tells how many listeners speech recognition has and how
 * loud the microphone is. LateUpdate first moves the panel along with the active rig, then
 * rewrites both lines.
 */
using System.Globalization;
using Mirevo.SceneStaging.Rig;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.DevTools.Overlays;

/// <summary>Beside the learner's left hand, or below their view without a headset: whether anybody listens for their words, and how loud the microphone is.</summary>
public sealed class VoiceDebugUI : BoxComponent
{
    /// <summary>
    /// The scale from layout units to the room: a panel 500 units wide measures 0.3 metres.
    /// </summary>
    private const float Metres = 0.0006f;
    private const float Beside = 0.2f;

    private static readonly Vector3 _turn = new(0, 15, -90);
    private static readonly Vector3 _belowView = new(-0.3f, -0.2f, 0.6f);

    private Text _debugInfoText = null!;
    private Text _voiceLevelText = null!;

    protected override void Build()
    {
        var canvas = Object.GetOrAdd<Canvas>();
        (canvas.IsInRoom, canvas.IsOnTop) = (true, true);
        Transform.LocalScale = new Vector3(Metres);
        var panel = this.AddPanel(Surface.Strip);
        _debugInfoText = panel.AddText("");
        _voiceLevelText = panel.AddText("");
    }

    protected override void LateUpdate()
    {
        // Without an active rig the panel stays where it was, but its texts still change.
        if (PlayerRigManager.Instance?.ActiveRig is { } rig)
            Place(rig);
        int listeners = SpeechRecognitionManager.Instance?.ListenersCount ?? 0;
        _debugInfoText.Value = listeners == 0 ? "Not listening" : $"Listening ({listeners})";
        // The invariant culture keeps the decimal point in every language. A peak of 0.456 shows
        // as 0.46, and a missing microphone as 0.
        _voiceLevelText.Value = string.Create(CultureInfo.InvariantCulture, $"Voice Level: {MVMicrophone.Instance?.PeakMicLevel ?? 0:0.##}");
    }

    private void Place(PlayerRig rig)
    {
        if (AppSettings.Features.VR)
        {
            var hand = rig.LeftHandTarget.Transform;
            // Moves along the hand's own right axis, so the panel stays on the same side of the
            // hand however that is turned.
            Transform.Position = hand.Position + hand.Right * Beside;
            Transform.EulerAngles = hand.EulerAngles + _turn;
        }
        else
        {
            // The offset is in the camera's own space and the rotation is the camera's, so the
            // panel keeps its spot in the view wherever the learner looks.
            Transform.Place(rig.CameraTransform.ToWorldPoint(_belowView), rig.CameraTransform.Rotation);
        }
    }
}
