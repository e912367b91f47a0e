namespace Mirevo.Voice.Recording;

/// <summary>Grows and shrinks with the learner's voice.</summary>
public sealed class VoiceReactiveScale : Component
{
    /// <summary>The level at which it is as large as <see cref="ScaleMax"/>.</summary>
    private const float Loud = 50;

    public float ScaleMin { get; init; } = 0.55f;

    public float ScaleMax { get; init; } = 0.85f;

    public bool ScaleWithVoice { get; set; } = true;

    protected override void Update()
    {
        if (ScaleWithVoice && MVMicrophone.Instance is { } microphone)
            Transform.LocalScale = new Vector3(ScaleMin + microphone.PeakMicLevel / Loud * (ScaleMax - ScaleMin));
    }
}
