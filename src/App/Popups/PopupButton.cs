using Mirevo.Core.Commands;

namespace Mirevo.Popups;

/// <summary>A button that a template brings itself, beside those that the node asks for.</summary>
public sealed record PopupButton
{
    /// <summary>Names the term of its label.</summary>
    public required string ID { get; init; }

    /// <summary>The port through which it leaves.</summary>
    public string? ExitRoute { get; init; }

    /// <summary>Asks whether to leave the unit.</summary>
    public bool LeavesModule { get; init; }

    public GPButtonPressToSessionState? ChangesState { get; init; }

    internal void Press(PopupSequence popup)
    {
        ChangesState?.ToggleStateViaButtonPress();
        if (LeavesModule)
            CommandsCentre.InvokeCommand(Command.LeaveModule);
        if (ExitRoute is not null)
            popup.CloseAndLeave(ExitRoute);
    }
}
