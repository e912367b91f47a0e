using Mirevo.Engine;

namespace Mirevo.Core.Commands;

/// <summary>Brings commands to whoever acts on them, before the call returns.</summary>
public static class CommandsCentre
{
    private static ReceiverList Receivers =>
        World.Current.Services.Find<ReceiverList>() ?? World.Current.Services.Add(new ReceiverList());

    public static void RegisterCommandReceiver(ICommand commandReceiver) => Receivers.Add(commandReceiver);

    public static void UnregisterCommandReceiver(ICommand commandReceiver) => Receivers.Remove(commandReceiver);

    /// <summary>Tells all receivers, in the order in which they registered.</summary>
    public static void InvokeCommand(Command command)
    {
        // A command may bring receivers, which wait for the next one, and end others.
        var receivers = Receivers;
        foreach (var receiver in receivers.ToArray())
        {
            if (receivers.Contains(receiver))
                receiver.Invoke(command);
        }
    }

    private sealed class ReceiverList : List<ICommand>;
}
