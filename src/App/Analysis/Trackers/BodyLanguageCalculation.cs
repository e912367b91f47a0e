/*
 * Adds up frame time while the embodied avatar reports closed body language. StartTracking zeroes
 * the sum, and pausing or stopping only clears the flag, so the figure stays readable and a resume
 * adds to it.
 */
using Mirevo.Avatars;
using Mirevo.SceneStaging.Gaze;

namespace Mirevo.Analysis.Trackers;

/// <summary>Measures how long the learner's arms are closed.</summary>
public sealed class BodyLanguageCalculation : Component, ITracker
{
    private Avatar? _embodied;
    private bool _isTracking;

    /// <summary>Seconds.</summary>
    public float ClosedBodyLanguageTimer { get; private set; }

    public void StartTracking()
    {
        // Looked up only at a start; a resume goes on with the same avatar.
        _embodied = AvatarManager.Instance?.GetCurrentlyEmbodiedAvatar();
        ClosedBodyLanguageTimer = 0;
        _isTracking = true;
    }

    public void PauseTracking() => _isTracking = false;

    public void ResumeTracking() => _isTracking = true;

    public void StopTracking() => _isTracking = false;

    protected override void Update()
    {
        if (_isTracking && _embodied.Exists() && _embodied!.IsBodyLanguageClosed())
            ClosedBodyLanguageTimer += World.Clock.Delta;
    }
}
