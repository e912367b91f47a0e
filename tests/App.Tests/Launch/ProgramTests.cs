/*
 * Starts the built program as a process of its own and judges it by its standard error and exit
 * code, as a shell would. Start gives it a temporary folder as its home, so that it neither reads
 * nor changes the settings of whoever runs the tests, and a video driver that needs no display.
 * One more test starts nothing and compares the README with the list of packages in
 * tools/packages.sh.
 */
using System.Diagnostics;
using Mirevo.Engine.Hosting;

namespace Mirevo.App.Tests.Launch;

/// <summary>The real program in a process of its own, without a display.</summary>
public sealed class ProgramTests
{
    /// <summary>
    /// Five minutes, after which xUnit cancels the token that the reads and waits below use.
    /// </summary>
    [Fact(Timeout = 300_000)]
    public async Task TheApplicationOpensOnceAndEndsWhenTheSystemAsksItTo()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows has no such signal.");
        var folder = Directory.CreateTempSubdirectory("mirevo-program-");
        using var program = Start(folder);
        try
        {
            var limit = TestContext.Current.CancellationToken;
            // A line with ping.json is the sign that the program is up. The loop also ends when
            // the stream does, as ReadLineAsync then gives null.
            while (await program.StandardError.ReadLineAsync(limit) is { } line && !line.Contains("ping.json"))
                continue;
            // The same folder as the first, so that both count as the same user's.
            using (var second = Start(folder))
            {
                Assert.StartsWith("Mirevo is already open", await second.StandardError.ReadToEndAsync(limit));
                await second.WaitForExitAsync(limit);
            }
            using var kill = Process.Start("kill", ["-TERM", $"{program.Id}"]);
            // Reads to the end before waiting: a full pipe would block the program, and it could
            // not exit.
            await program.StandardError.ReadToEndAsync(limit);
            await program.WaitForExitAsync(limit);
            Assert.Equal(0, program.ExitCode);
        }
        finally
        {
            // Does nothing if the program has ended; after a failed check it would otherwise run
            // on and use the folder that is deleted next.
            program.Kill();
            folder.Delete(recursive: true);
        }
    }

    [Fact(Timeout = 300_000)]
    public async Task ARecordingThatCannotBeHeardIsNamed()
    {
        var folder = Directory.CreateTempSubdirectory("mirevo-program-");
        using (var program = Start(folder, "-microphone", "nothing.wav"))
        {
            string told = await program.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
            await program.WaitForExitAsync(TestContext.Current.CancellationToken);
            Assert.Equal(1, program.ExitCode);
            Assert.Contains("nothing.wav cannot be heard", told);
        }
        folder.Delete(recursive: true);
    }

    /// <summary>Whoever has only the published folder installs by hand what ./run installs.</summary>
    [Fact]
    public void TheReadmeNamesAllPackagesThatTheApplicationNeeds()
    {
        string root = Path.GetDirectoryName(ContentFolder.Root)!;
        // A null separator splits at white space, so a package counts as named only where it
        // stands as a word of its own.
        string[] named = File.ReadAllText(Path.Combine(root, "README.md")).Split((char[]?)null);
        var needed = File.ReadLines(Path.Combine(root, "tools", "packages.sh")).Where(static line => line.StartsWith("need ", StringComparison.Ordinal))
            .SelectMany(static line => line.Split(' ')[2..]).ToList();
        // Without this, a script whose lines no longer begin with "need " would give an empty
        // list, and the next check would pass.
        Assert.NotEmpty(needed);
        Assert.Empty(needed.Except(named));
    }

    private static Process Start(DirectoryInfo folder, params string[] arguments)
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Mirevo"), arguments)
        {
            RedirectStandardError = true,
            RedirectStandardInput = true, // That of whoever runs the tests is for nobody else.
            Environment =
            {
                ["HOME"] = folder.FullName,
                ["XDG_CONFIG_HOME"] = folder.FullName,
                ["XDG_DATA_HOME"] = folder.FullName,
                ["SDL_VIDEO_DRIVER"] = "offscreen",
                ["LC_ALL"] = "C",
            },
        };
        start.Environment.Remove("DISPLAY"); // Or a message would wait there to be closed.
        start.Environment.Remove("WAYLAND_DISPLAY");
        return Process.Start(start)!;
    }
}
