namespace Mirevo.StepGraph.Shortcuts;

/// <summary>What the learner wants of whatever plays.</summary>
public enum ControlEvent
{
    FastForward,
    Rewind,
    Pause,
    SkipNode,
}
