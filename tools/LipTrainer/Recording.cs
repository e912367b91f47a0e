/*
 * Has flite speak a sentence into a temporary wave file while it prints when each sound ends, and
 * keeps samples and sounds together. VisemeAt then tells the viseme at a time in seconds.
 */
using System.Diagnostics;
using Mirevo.Engine.LipSync;

namespace Mirevo.LipTrainer;

/// <summary>A spoken sentence of which every moment's viseme is known.</summary>
public sealed record Recording(string Speaker, float[] Samples, int Rate, IReadOnlyList<Sound> Sounds)
{
    public bool IsFemale => Speaker == "slt";

    public static Recording Speak(string speaker, string sentence)
    {
        string path = Path.GetTempFileName();
        try
        {
            var start = new ProcessStartInfo("flite", ["-voice", speaker, "-psdur", "-t", sentence, "-o", path])
            {
                RedirectStandardOutput = true,
            };
            using var process = Process.Start(start)!;
            // Reads to the end before waiting: with a full pipe flite would stall and never exit.
            string sounds = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            byte[] wave = File.ReadAllBytes(path);
            // A wave header holds the sample rate at byte 24.
            return new Recording(speaker, ReadSamples(wave), BitConverter.ToInt32(wave, 24), Sound.ReadAll(sounds));
        }
        finally
        {
            File.Delete(path);
        }
    }

    public Viseme VisemeAt(float time)
    {
        float start = 0;
        foreach (var sound in Sounds)
        {
            // Glides switch after 60 % of their length: a sound from 0.2 to 0.3 s shows its first
            // viseme until 0.26.
            if (time < sound.End)
                return time < start + 0.6f * (sound.End - start) ? sound.First : sound.Last;
            start = sound.End;
        }
        return Viseme.Silence;
    }

    private static float[] ReadSamples(byte[] wave)
    {
        const int Header = 44;
        float[] samples = new float[(wave.Length - Header) / 2];
        // Samples of 16 bits come out from -1 to just under 1.
        for (int i = 0; i < samples.Length; i++)
            samples[i] = BitConverter.ToInt16(wave, Header + 2 * i) / 32768f;
        return samples;
    }
}
