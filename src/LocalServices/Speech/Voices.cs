/*
 * Turns an order for speech into the bytes of a WAV file with the help of installed programs.
 * Speak finds the actor and the mood, lets Say write a first recording, has Shape change it where
 * praat is there, and passes it to Finish for tone and loudness. These steps hand files on through
 * a temporary folder that belongs to one call. The cast and the voice names are read at first use
 * and shared by later calls.
 */
using System.Globalization;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;

namespace Mirevo.LocalServices.Speech;

/// <summary>
/// Speaks as everybody, in their own voice. What is not installed is left out: people then sound alike, or like machines.
/// </summary>
internal sealed class Voices(string contentFolder)
{
    /// <summary>
    /// A failed load is remembered, too: later calls throw the same exception without reading
    /// again.
    /// </summary>
    private readonly Lazy<Cast> _cast = new(() => Cast.Load(contentFolder));

    // What the services in the voice bank call their voices, with the person and the language.
    private readonly Lazy<Dictionary<string, string>> _names = new(() => ReadNames(Path.Combine(contentFolder, "voices")));

    public static bool AreInstalled => Programs.Has("flite") || Programs.Has("espeak-ng");

    /// <returns>A WAV file of 24 kHz.</returns>
    /// <exception cref="IOException">Nothing on this computer can speak, or it failed.</exception>
    public async Task<byte[]> Speak(SpeechOrder order, CancellationToken token)
    {
        // A name such as "anna-de" fixes the language; plain "anna" takes it from the order, where
        // "de-DE" gives "de". Unknown voices become "anna".
        string[] name = _names.Value.GetValueOrDefault(order.Voice, "anna").Split('-');
        string language = name.ElementAtOrDefault(1) ?? order.Language.Split('-')[0];
        var actor = _cast.Value.People[name[0]].GetValueOrDefault(language) ?? new Actor { Engine = Engine.Espeak, Voice = language };
        var mood = FindMood(order.Style).Scale(order.Degree);
        var folder = Directory.CreateTempSubdirectory("mirevo-voice-");
        try
        {
            string voice = Path.Combine(folder.FullName, "voice.wav");
            await Say(actor, Pronounceable(order.Text, language), voice, token);
            if (actor.Pitch > 0 && Programs.Has("praat"))
                voice = await Shape(actor, mood, order.Rate, voice, token);
            return WavWriter.Write(Finish(AudioFile.Load(voice), actor, mood, order.Volume));
        }
        finally
        {
            // The bytes are complete by now, and the folder also goes after a failure or a
            // cancellation.
            folder.Delete(recursive: true);
        }
    }

    /// <summary>
    /// The first column holds the person, the second the voice. If a voice occurs twice, the first
    /// row counts, and ToDictionary would throw without DistinctBy.
    /// </summary>
    private static Dictionary<string, string> ReadNames(string folder) => new[] { "AzureVoiceConfigs.csv", "OpenAIVoiceConfigs.csv" }
        .SelectMany(file => File.ReadLines(Path.Combine(folder, file)).Skip(1))
        .Select(static line => line.Split(','))
        .DistinctBy(static row => row[1])
        .ToDictionary(static row => row[1], static row => row[0]);

    /// <summary>
    /// Only RHVoice and Pico get the markup. The order of the cases matters: without its program,
    /// RHVoice falls to flite, with a voice chosen by pitch, and Pico to espeak-ng, which gets only
    /// the language, "de" of "de-DE".
    /// </summary>
    private static Task Say(Actor actor, string text, string file, CancellationToken token)
    {
        string marked = actor.Markup.Replace("TEXT", text);
        return actor.Engine switch
        {
            Engine.RHVoice when Programs.Has("RHVoice-test") => Programs.Run("RHVoice-test", ["-p", actor.Voice, "-o", file], marked, token),
            Engine.Pico when Programs.Has("pico2wave") => Programs.Run("pico2wave", ["-l", actor.Voice, "-w", file, marked], "", token),
            Engine.Flite => Programs.Run("flite", ["-voice", actor.Voice, "-t", text, "-o", file], "", token),
            Engine.RHVoice => Programs.Run("flite", ["-voice", actor.Pitch > 150 ? "slt" : "rms", "-t", text, "-o", file], "", token),
            _ => Programs.Run("espeak-ng", ["-v", actor.Voice.Split('-')[0], "-w", file], text, token),
        };
    }

    /// <param name="style">Its name, alone or somewhere in an instruction.</param>
    private Mood FindMood(string style)
    {
        string[] words = Sentence.WordsOf(style);
        // If the style names several moods, the first in the order of the cast wins. No match
        // leaves a null value, hence Neutral.
        return _cast.Value.Moods.FirstOrDefault(mood => words.Contains(mood.Key)).Value ?? Mood.Neutral;
    }

    private async Task<string> Shape(Actor actor, Mood mood, float rate, string voice, CancellationToken token)
    {
        string shaped = Path.ChangeExtension(voice, "shaped.wav");
        // The script receives these by position, so their order must match it. Breath is added,
        // while the mood multiplies pitch, range and pace.
        float[] numbers =
        [
            actor.Pitch * mood.Pitch, actor.Formants, actor.Range * mood.Range, actor.Pace * mood.Pace * rate, actor.Breath + mood.Breath,
        ];
        string script = Path.GetFullPath(Path.Combine(contentFolder, "voices", "voice.praat"));
        await Programs.Run(
            "praat",
            ["--no-pref-files", "--no-plugins", "--run", script, voice, shaped, .. numbers.Select(static one => one.ToString(CultureInfo.InvariantCulture))],
            input: null,
            token);
        return shaped;
    }

    private AudioClip Finish(AudioClip voice, Actor actor, Mood mood, float volume)
    {
        var cast = _cast.Value;
        // Filters may be shorter than the bands: missing entries count as 0 dB.
        float[] gains = [.. cast.Bands.Select((_, i) => actor.Filter.ElementAtOrDefault(i) + mood.Filter.ElementAtOrDefault(i))];
        // Volume 100 changes nothing, 50 takes off about 6 dB, and 0 counts as 1, which is 40 dB
        // less; the logarithm of 0 would be infinite.
        float quieter = 20 * MathF.Log10(Math.Clamp(volume, 1, 100) / 100);
        return VoiceFinish.Apply(voice, cast.Bands, gains, cast.Loudness + mood.Loudness + quieter);
    }

    /// <summary>Voices leave signs out, or take them for markup.</summary>
    private string Pronounceable(string text, string language)
    {
        // The blanks keep words apart: if "%" stands for "percent", "5%" becomes "5 percent ".
        // Languages without a list use the English one, which must exist.
        foreach (var (sign, word) in _cast.Value.Signs.GetValueOrDefault(language) ?? _cast.Value.Signs["en"])
            text = text.Replace(sign, $" {word} ");
        return text;
    }
}
