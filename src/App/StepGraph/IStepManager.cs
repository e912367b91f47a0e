namespace Mirevo.StepGraph;

/// <summary>Whom a sequence tells how its step ends.</summary>
public interface IStepManager
{
    /// <summary>The step's node, for what the sequence reads from it.</summary>
    StepNode Node { get; }

    /// <summary>False at the beginning of a graph.</summary>
    bool CanGoBack { get; }

    void OnExit(string port);

    void OnBack();

    void OnSkip();
}
