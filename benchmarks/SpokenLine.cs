using System.Diagnostics;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;

namespace Mirevo.Benchmarks;

/// <summary>A recording for microphones to hear, in the voice of this computer.</summary>
internal static class SpokenLine
{
    /// <param name="measure">Gets a folder for the application's files, too.</param>
    public static double Measure(string text, Func<string, AudioClip, double> measure)
    {
        string folder = Directory.CreateTempSubdirectory("mirevo-bench-").FullName;
        Log.Sink = static _ => { };
        try
        {
            string recording = Path.Combine(folder, "line.wav");
            using (var program = Process.Start("flite", ["-voice", "rms", "-t", text, "-o", recording]))
                program.WaitForExit();
            return measure(folder, AudioFile.Load(recording));
        }
        finally
        {
            Log.Sink = null;
            Directory.Delete(folder, recursive: true);
        }
    }
}
