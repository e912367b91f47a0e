namespace Mirevo.Core.Commands;

/// <summary>Gets every command between registering and unregistering, and ignores those that are not for it.</summary>
public interface ICommand
{
    void Invoke(Command command);

    void RegisterCommandReceiver() => CommandsCentre.RegisterCommandReceiver(this);

    void UnregisterCommandReceiver() => CommandsCentre.UnregisterCommandReceiver(this);
}
