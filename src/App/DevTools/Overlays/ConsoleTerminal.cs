/*
 * Joins a scrolling text with a command line: Update appends the engine's new log lines, and
 * Execute hands what is typed to the DeveloperConsole. Build makes the input field that OnEnable
 * selects and Execute empties.
 */
using Mirevo.DevTools.Logs;

namespace Mirevo.DevTools.Overlays;

/// <summary>A window to the developer console: commands are typed below what the engine reports.</summary>
public sealed class ConsoleTerminal : ScrollableTextDisplayUI
{
    private const float SmallHeight = 240;

    private TextField _input = null!;
    /// <summary>
    /// How far the log has been read. ReadSince advances it through the ref, so each Update adds
    /// only lines that are new since the one before.
    /// </summary>
    private long _linesRead;

    protected override void Build()
    {
        base.Build();
        var column = Object.Get<Column>();
        column.Padding = Space.Small;
        Object.Add<Background>().Surface = Surface.Menu;
        _input = Buttons.AddChild<TextField>().Grow();
        _input.Placeholder = "HELP shows all commands";
        _input.Submitted.Add(Execute);
        Buttons.AddIconButton("fullscreen", "developer/terminalSize", ChangeSize);
        Buttons.AddIconButton("close", "icons/close", () => Object.ActiveSelf = false);
        this.FillAlong(Anchor.Top, Space.Small).Sized(height: SmallHeight);
    }

    /// <summary>Whoever opens it wants to type.</summary>
    protected override void OnEnable() => UserInterface.Of(World).Selection.Select(_input.Object);

    protected override void Update()
    {
        foreach (string line in World.Services.Get<LogBook>().EngineLines.ReadSince(ref _linesRead))
            AddText(line);
        base.Update();
    }

    private void Execute(string line)
    {
        // Emptied before the command runs, so the field is clear even if the command throws.
        _input.Value = "";
        World.Services.Get<DeveloperConsole>().Execute(line);
    }

    private void ChangeSize()
    {
        // The height itself is the state: Build and this method set exactly SmallHeight, so the
        // comparison holds, and any other height leads back to small.
        bool isSmall = Box.Height == SmallHeight;
        this.Sized(height: isSmall ? Metrics.ScreenHeight - 2 * Space.Small : SmallHeight);
        ScrollToEnd();
    }
}
