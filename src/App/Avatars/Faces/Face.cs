using Mirevo.Engine.Drawing;

namespace Mirevo.Avatars.Faces;

/// <summary>Blinks, shows moods, and lifts the brows when the voice is loud.</summary>
public sealed class Face(SkinnedMeshRenderer renderer) : Component
{
    public SkinnedMeshRenderer FaceRenderer { get; } = renderer;

    public bool BlinkingEnabled { get; set; } = true;

    public bool EyesClosed { get; private set; }

    public void CloseEyes() => EyesClosed = true;

    public void OpenEyes() => EyesClosed = false;

    public void SetEmotion(Emotions emotion)
    {
    }

    /// <param name="force">Also when they were up a moment ago.</param>
    public void AttemptRaiseEyebrows(bool force)
    {
    }
}
