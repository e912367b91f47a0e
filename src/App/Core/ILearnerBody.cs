namespace Mirevo.Core;

/// <summary>The body and the hands that the learner has in the scene, as far as pauses concern them.</summary>
public interface ILearnerBody
{
    /// <summary>Whoever the learner is at the moment. A soft pause does not hold what lies on or below it.</summary>
    SceneObject? Embodied { get; }

    /// <summary>Hides the body while time stands still, and brings it back as it was.</summary>
    /// <param name="showsHands">With a headset the learner gets plain hands to point with.</param>
    void OnHardPauseStateChange(bool state, bool showsHands);
}
