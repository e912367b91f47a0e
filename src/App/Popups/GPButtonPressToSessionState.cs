using Mirevo.Sessions;

namespace Mirevo.Popups;

/// <summary>Changes a text of the session between two values.</summary>
public sealed record GPButtonPressToSessionState
{
    public required string Key { get; init; }

    /// <summary>Follows on anything but itself. Values may hold placeholders.</summary>
    public required string First { get; init; }

    public required string Second { get; init; }

    public void ToggleStateViaButtonPress()
    {
        if (ScenarioManager.Instance?.CurrentSession is not { } session)
            return;
        string value = session.GetState(Key) == PopupSequence.FillIn(First) ? Second : First;
        session.SetState(Key, PopupSequence.FillIn(value));
        ScenarioManager.SaveSessionToLocalStorage(session);
        MVLogger.Log($"Set state: {Key} to {value}");
    }
}
