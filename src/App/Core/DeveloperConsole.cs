using Mirevo.Engine;

namespace Mirevo.Core;

/// <param name="Arguments">How many it takes, neither more nor fewer.</param>
public sealed record ConsoleCommand(string Name, string Help, int Arguments, Action<string[]> Run);

/// <summary>Commands that developers type, by name.</summary>
public sealed class DeveloperConsole
{
    private readonly SortedDictionary<string, ConsoleCommand> _commands = new(StringComparer.OrdinalIgnoreCase);

    public DeveloperConsole() => Register("HELP", "Show all commands", ShowAll);

    public IReadOnlyCollection<ConsoleCommand> Commands => _commands.Values;

    public void Register(string name, string help, Action run) => Register(name, help, 0, _ => run());

    /// <summary>A command of the same name is replaced: managers register again when their scene is loaded again.</summary>
    public void Register(string name, string help, int arguments, Action<string[]> run) =>
        _commands[name] = new ConsoleCommand(name, help, arguments, run);

    /// <summary>Runs a typed line: a command and its arguments with blanks between them.</summary>
    public void Execute(string line)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0)
            return;
        if (!_commands.TryGetValue(words[0], out var command))
            Log.Warning("Console", $"There is no command {words[0]}; HELP shows all");
        else if (words.Length - 1 != command.Arguments)
            Log.Warning("Console", $"{command.Name} takes {command.Arguments} arguments, not {words.Length - 1}");
        else
            command.Run(words[1..]);
    }

    private void ShowAll()
    {
        foreach (var command in Commands)
            Log.Info("Console", $"{command.Name}: {command.Help}");
    }
}
