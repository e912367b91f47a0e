/*
 * Drives the mouth and eyelids of one listener through weights in the face's shapes. FindShapes,
 * called from OnCreate, must run first, since the other methods use the indices it looks up; a
 * negative index turns that movement off. LateUpdate then calls MoveJaw, SwitchLipSync and Blink
 * in each frame. The jaw follows a smoothed loudness kept between frames, while blinking is a
 * small timer that plans its own next start.
 */
using Mirevo.Avatars.Faces;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;

namespace Mirevo.Avatars.Audience;

/// <content>A mouth that opens as far as the voice is loud, and lids.</content>
public sealed partial class LODAvatar
{
    private const int JawSampleWindow = 256;
    private const float JawSensitivity = 6;

    /// <summary>Seconds in which the mouth follows a voice that gets louder, and one that gets quieter.</summary>
    private const float JawAttackTime = 0.04f;
    private const float JawReleaseTime = 0.09f;

    /// <summary>Weight of the shape for the loudest voice.</summary>
    private const float JawBlendshapeMax = 80;

    /// <summary>Below this the mouth is shut.</summary>
    private const float Shut = 0.001f;

    /// <summary>Seconds.</summary>
    private const float BlinkDuration = 0.15f;
    private const float BlinkInterval = 3;
    private const float BlinkRandomness = 2;

    private readonly float[] _jawSamples = new float[JawSampleWindow];
    private ShapeWeights _shapes = null!;
    private VoiceLipSync? _voiceLipSync;
    private int _mouthOpen;
    private int _leftBlink;
    private int _rightBlink;
    private float _jawEnvelope;
    private double _nextBlinkTime;
    private float _blinkTimer;
    private bool _isBlinking;

    private void FindShapes()
    {
        _shapes = Object.Get<Face>().FaceRenderer.Shapes;
        _voiceLipSync = Object.Find<VoiceLipSync>();
        _voiceLipSync?.Enabled = false;
        (_mouthOpen, _leftBlink, _rightBlink) = (_shapes.IndexOf("jawOpen"), _shapes.IndexOf("eyeBlinkLeft"), _shapes.IndexOf("eyeBlinkRight"));
        PlanBlink();
    }

    private void MoveJaw()
    {
        bool speaks = AudioSource is { IsPlaying: true };
        if (_mouthOpen < 0 || (!speaks && _jawEnvelope == 0))
            return;
        float level = speaks ? MeasureVoice() : 0;
        float time = level > _jawEnvelope ? JawAttackTime : JawReleaseTime;
        // Closes a share of the gap that depends on elapsed time, not on frame count: 0.02 s of
        // attack gives 1 - e^-0.5, about 39 %.
        _jawEnvelope += (level - _jawEnvelope) * (1 - MathF.Exp(-World.Clock.Delta / time));
        // The decay alone only creeps towards zero. Snapping it writes a last weight of 0, after
        // which the early return above skips silent frames.
        if (!speaks && _jawEnvelope < Shut)
            _jawEnvelope = 0;
        // Bends loudness so that it nears the maximum without passing it: an envelope of 1 gives
        // about 51 of 80.
        _shapes[_mouthOpen] = (1 - MathF.Exp(-_jawEnvelope)) * JawBlendshapeMax;
    }

    private float MeasureVoice()
    {
        AudioSource!.ReadOutput(_jawSamples);
        float squares = 0;
        foreach (float sample in _jawSamples)
            squares += sample * sample;
        // Root mean square of the window, scaled: samples of a constant 0.1 give 0.6.
        return MathF.Sqrt(squares / JawSampleWindow) * JawSensitivity;
    }

    /// <summary>Hearing what lips do is dear, so only those who speak do it.</summary>
    private void SwitchLipSync()
    {
        bool speaks = AudioSource is { IsPlaying: true } && !IsChatting;
        if (_voiceLipSync is { } lips && lips.Enabled != speaks)
            (lips.Enabled, lips.LipsyncActive) = (speaks, speaks);
    }

    private void Blink()
    {
        if (_leftBlink < 0 || _rightBlink < 0 || World.Clock.Time < _nextBlinkTime)
            return;
        if (!_isBlinking)
        {
            (_isBlinking, _blinkTimer) = (true, 0);
            return;
        }
        _blinkTimer += World.Clock.Delta;
        _isBlinking = _blinkTimer < BlinkDuration;
        // Half a sine wave: fully shut at 0.075 s. The frame that passes the end writes 0, so no
        // lid stays partly closed.
        float weight = _isBlinking ? MathF.Sin(_blinkTimer / BlinkDuration * MathF.PI) * 100 : 0;
        (_shapes[_leftBlink], _shapes[_rightBlink]) = (weight, weight);
        if (!_isBlinking)
            PlanBlink();
    }

    /// <summary>
    /// Counts from the end of a blink, giving a pause of 1 to 5 seconds.
    /// </summary>
    private void PlanBlink() =>
        _nextBlinkTime = World.Clock.Time + BlinkInterval + Random.Shared.Between(-BlinkRandomness, BlinkRandomness);
}
