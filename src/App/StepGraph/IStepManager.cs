namespace Mirevo.StepGraph;

/// <summary>Whom a sequence tells how its step ends.</summary>
public interface IStepManager
{
    /// <summary>Whether a port has a step at its other end; at "enter" that is the one before.</summary>
    bool Leads(string port);

    /// <summary>Cancelled when the step is left: for requests and whatever else it waits for.</summary>
    CancellationToken Token => CancellationToken.None;

    void OnExit(string port);

    void OnBack();

    void OnSkip();
}
