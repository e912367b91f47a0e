/*
 * Finds a program in the folders of PATH and runs it to its end, feeding it text and turning an
 * exit code other than 0 into an exception that carries its error output.
 */
using System.Diagnostics;
using System.Text;

namespace Mirevo.LocalServices.Speech;

/// <summary>Programs of this computer that speak, or change a voice.</summary>
internal static class Programs
{
    public static bool Has(string program) => (Environment.GetEnvironmentVariable("PATH") ?? "")
        .Split(Path.PathSeparator)
        .Any(folder => File.Exists(Path.Combine(folder, program)));

    /// <param name="input">What it reads, if anything.</param>
    /// <exception cref="IOException">It failed.</exception>
    public static async Task Run(string program, IEnumerable<string> arguments, string? input, CancellationToken token)
    {
        var start = new ProcessStartInfo(program, arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            StandardInputEncoding = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false),
        };
        using var process = Process.Start(start)!;
        try
        {
            // Both outputs are read while the program runs, as a full pipe would block it and it
            // would never end.
            var output = process.StandardOutput.ReadToEndAsync(token);
            var error = process.StandardError.ReadToEndAsync(token);
            await process.StandardInput.WriteAsync(input);
            // A program that reads to the end of its input would otherwise wait for more. With
            // null input it meets that end at once.
            process.StandardInput.Close();
            await process.WaitForExitAsync(token);
            if (process.ExitCode != 0)
                throw new IOException($"{program} ended with {process.ExitCode}: {await error}");
            await output;
        }
        finally
        {
            // Still running here means that the run was cancelled or broke off.
            if (!process.HasExited)
                process.Kill();
        }
    }
}
