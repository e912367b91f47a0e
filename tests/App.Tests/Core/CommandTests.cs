/*
 * Checks the order in which CommandsCentre calls its receivers and what happens when they come or
 * go. Register builds a Receiver that writes its name and the command to _heard, so the tests can
 * compare one flat list. An optional callback runs inside Invoke, which lets a test change the
 * registrations during a dispatch.
 */
using Mirevo.Core.Commands;

namespace Mirevo.App.Tests.Core;

public sealed class CommandTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _app.Dispose();

    [Fact]
    public void CommandsReachAllReceiversInTheirOrder()
    {
        var (one, two) = (Register("one"), Register("two"));
        CommandsCentre.InvokeCommand(Command.Next);
        one.UnregisterCommandReceiver();
        // Registering again puts "one" behind "two", so Cancel is heard in the opposite order to
        // Next.
        one.RegisterCommandReceiver();
        CommandsCentre.InvokeCommand(Command.Cancel);
        two.UnregisterCommandReceiver();
        // Ending a receiver twice must neither throw nor remove another: "one" still hears Submit.
        two.UnregisterCommandReceiver();
        CommandsCentre.InvokeCommand(Command.Submit);
        Assert.Equal(["one Next", "two Next", "two Cancel", "one Cancel", "one Submit"], _heard);
    }

    [Fact]
    public void ACommandMayEndAndBringReceivers()
    {
        ICommand? last = null;
        Register("first", () =>
        {
            // Submit is still under way here: "last" is dropped before its turn and "new" has to
            // wait for the next command. On Next the count is 2, so no second "new" is registered.
            last?.UnregisterCommandReceiver();
            if (_heard.Count == 1)
                Register("new");
        });
        last = Register("last");
        CommandsCentre.InvokeCommand(Command.Submit);
        Assert.Equal(["first Submit"], _heard);
        CommandsCentre.InvokeCommand(Command.Next);
        Assert.Equal(["first Submit", "first Next", "new Next"], _heard);
    }

    private ICommand Register(string name, Action? then = null)
    {
        ICommand receiver = new Receiver(command =>
        {
            _heard.Add($"{name} {command}");
            then?.Invoke();
        });
        receiver.RegisterCommandReceiver();
        return receiver;
    }

    private sealed class Receiver(Action<Command> invoke) : ICommand
    {
        public void Invoke(Command command) => invoke(command);
    }
}
