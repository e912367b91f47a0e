using Mirevo.Engine;
using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Synthesis;

/// <summary>Lets people in the room say any text, each with a voice of their own.</summary>
public static class TTSService
{
    /// <summary>Spoken by every voice.</summary>
    public const string FallbackLanguage = "en-US";

    /// <summary>Nobody has a voice before <see cref="Initialise"/>.</summary>
    public static IReadOnlyList<VoiceProfile> Voices => State.Current.Bank.Voices;

    /// <summary>Loads the voices, and newer ones if there are any.</summary>
    /// <param name="provider">Speaks for those to whom it gives a voice; the others get one from the speech service.</param>
    public static async Task Initialise(TTSProvider provider)
    {
        var state = State.Current;
        state.Provider = provider;
        var builtIn = VoiceBankHandler.LoadBuiltIn();
        var stored = VoiceBankHandler.LoadVoiceBankFromPersistent();
        state.Bank = stored?.Version > builtIn.Version ? stored : builtIn;
        if (await VoiceBankHandler.GetLatestMetaVersion() > state.Bank.Version
            && await VoiceBankHandler.DownloadLatestVoiceBank() is { } latest)
        {
            state.Bank = latest;
        }
    }

    /// <summary>Whether there is such a voice, in any letter case.</summary>
    public static bool VoiceSupported(string voiceKey) => State.Current.Bank.GetVoiceProfile(voiceKey) is not null;

    /// <summary>The speech service has nothing that could speak.</summary>
    public static bool IsMute { get => State.Current.IsMute; internal set => State.Current.IsMute = value; }

    /// <summary>The language in which a voice speaks this one: the same, or its general form ("fr" for "fr-CA").</summary>
    /// <returns>Null if it cannot.</returns>
    public static string? FindLanguage(string voiceKey, string language)
    {
        string[] fitting = [language, language.Split('-')[0]];
        return State.Current.Bank.GetVoiceProfile(voiceKey) is not { } profile
            ? null
            : Array.Find(fitting, code => profile.Providers.Any(provider => provider.Config is not null && provider.Languages.Contains(code)));
    }

    /// <summary>Speaks. A failure is logged and gives nothing.</summary>
    /// <param name="emotionData">"emotion" (an <see cref="LLMEmotion"/>) and "intensity" (a number), or "instruction".</param>
    /// <param name="language">Such as "fr-FR"; null for <see cref="FallbackLanguage"/>.</param>
    public static Task<AudioClip?> GenerateAudioClip(
        string text, string voiceKey, IReadOnlyList<SerializableKeyValuePair>? emotionData, string? language = null)
    {
        language ??= FallbackLanguage;
        var state = State.Current;
        if (state.Bank.GetVoiceProfile(voiceKey) is not { } profile)
            return Task.FromResult<AudioClip?>(null);
        var provider = state.Providers.Find(one => one.ID == state.Provider && one.Supports(profile, language)) ?? state.Providers[0];
        return provider.GenerateAudioClip(text, profile, emotionData, language);
    }

    private sealed class State
    {
        public static State Current => World.Current.Services.Find<State>() ?? World.Current.Services.Add(new State());

        public VoiceProfileBank Bank { get; set; } = new();

        public TTSProvider Provider { get; set; }

        public bool IsMute { get; set; }

        /// <summary>The first one speaks for everybody.</summary>
        public List<TTSProviderBase> Providers { get; } = [new AzureTTSProvider(), new OpenAITTSProvider()];
    }
}
