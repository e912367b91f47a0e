using System.Runtime.InteropServices;
using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>Hands the lines typed in the terminal to the developer console, on the main thread.</summary>
public static partial class TerminalInput
{
    private const int OfParent = -1;

    /// <summary>
    /// A program for Windows that has a window has no terminal, unless it takes that of who started it. Comes before anything is
    /// written.
    /// </summary>
    public static void Join()
    {
        if (OperatingSystem.IsWindows())
            AttachConsole(OfParent); // Started by a click, there is none.
    }

    public static void Start(World world)
    {
        // The system would stop a program that reads from the terminal behind the shell's back ("./run &").
        if (IsInBackground())
            return;
        var console = world.Services.Get<DeveloperConsole>();
        // A thread of its own: reading blocks until somebody types, and must not hold up the end of the program.
        new Thread(() =>
        {
            while (Console.ReadLine() is { } line)
                world.Tasks.Post(_ => console.Execute(line), null);
        })
        { IsBackground = true, Name = "Terminal input" }.Start();
    }

    private static bool IsInBackground()
    {
        if (OperatingSystem.IsWindows())
            return false;
        int foreground = GetForegroundGroup(terminal: 0);
        return foreground >= 0 && foreground != GetOwnGroup();
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);

    [LibraryImport("libc", EntryPoint = "tcgetpgrp")]
    private static partial int GetForegroundGroup(int terminal);

    [LibraryImport("libc", EntryPoint = "getpgrp")]
    private static partial int GetOwnGroup();
}
