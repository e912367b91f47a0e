using System.Globalization;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Voice.Sounds;

namespace Mirevo.Dialogs.Speaking;

/// <summary>The sound of a line, which may still be loading.</summary>
public sealed class PartAudio
{
    /// <summary>Heard in place of a recording that is missing, for authors; the application comes without it.</summary>
    private const string Warning = "speech/missing_audio_warning.wav";

    internal PartAudio(SpeechPart part) => Completion = LoadAsync(part);

    /// <summary>Ends when the sound is here, or known to be missing.</summary>
    public Task Completion { get; }

    /// <summary>Null for a silence, and where nothing was recorded.</summary>
    public AudioClip? Clip { get; private set; }

    /// <summary>Seconds that the line takes. Without a recording, as many as it takes to read.</summary>
    public float Length { get; private set; }

    internal Mixer.Group? Group { get; private set; }

    private async Task LoadAsync(SpeechPart part)
    {
        if (part.Id.StartsWith(AnimationManager.PauseClipID, StringComparison.Ordinal))
        {
            string seconds = part.Id[AnimationManager.PauseClipID.Length..];
            Length = float.TryParse(seconds, NumberStyles.Float, CultureInfo.InvariantCulture, out float length) ? length : 0;
            return;
        }
        var audio = Choose(part);
        Clip = audio?.Sound ?? (audio is { Clip.IsValid: true } ? await ReadAsync(audio.Clip) : null);
        Group = audio?.AlternativeMixerGroup;
        if (Clip is null)
        {
            Log.Error("Dialogs", $"Missing audio file for:{part.Id}");
            string path = ContentFolder.PathOf(Warning);
            Clip = File.Exists(path) ? await Task.Run(() => AudioFile.Load(path)) : null;
        }
        Length = Clip?.Seconds ?? TextUtils.EsimatedTimeToRead(part.Transcript);
    }

    private static ScriptAudio? Choose(SpeechPart part)
    {
        string language = FindLanguage();
        if (part.AudioType == SpeechPart.AudioTypes.Reference)
            return part.ScriptAudio.FindLast(audio => audio.LanguageCode == language) ?? part.ScriptAudio.FirstOrDefault();
        string wanted = StateManagement.GetStateString(part.Id);
        return part.ParameteredAudio.Where(audio => audio.Param == wanted).SelectMany(static audio => audio.ReferencedAudio)
            .LastOrDefault(audio => audio.LanguageCode == language);
    }

    /// <summary>The learner's, or the first that the unit has.</summary>
    private static string FindLanguage()
    {
        string language = AppSettings.CurrentLanguageCode;
        return ScenarioManager.Instance?.CurrentUnitInfo?.SupportedLocales is { Length: > 0 } spoken && !spoken.Contains(language)
            ? spoken[0]
            : language;
    }

    private static async Task<AudioClip?> ReadAsync(AssetReference clip)
    {
        var load = World.Current.Services.Get<ContentPacks>().Load<AudioClip>(clip);
        await load.Completion;
        return load.Asset;
    }
}
