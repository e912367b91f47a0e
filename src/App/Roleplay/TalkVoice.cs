using System.Collections;
using Mirevo.Analysis.Reports;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Recording;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.LanguageModel;
using Mirevo.People;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.Voice.Sounds;
using Mirevo.Voice.Synthesis;

namespace Mirevo.Roleplay;

/// <summary>Lets people say what was written a moment ago, with captions, and notes it for the report and the replay.</summary>
public sealed class TalkVoice(LLMConversationSequence talk)
{
    private const int ShortestCaption = 50;

    /// <summary>Somebody who has a voice could not say their line.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>It is said although the learner is about to leave.</summary>
    public bool IsFarewell { get; init; }

    private static World World => World.Current;

    private static RoleplayState Said => RoleplayState.Current;

    /// <summary>Says one line after the other, in silence if nobody can speak it. The next voice is made while one is heard.</summary>
    /// <param name="status">What the learner reads meanwhile, as a term.</param>
    public IEnumerator SayCR(IReadOnlyList<TalkLine> lines, string status)
    {
        Task<AudioClip?>? next = null;
        for (int i = 0; i < lines.Count; i++)
        {
            var voice = next ?? Speak(lines[i]);
            ShowSpeaker(lines[i], "dialog/llmConversationUI/apicall/wait", isAwaited: true);
            yield return voice;
            ShowSpeaker(lines[i], status, isAwaited: false);
            var clip = voice.GetAwaiter().GetResult();
            HasFailed = clip is null && CanSpeak(lines[i].Person);
            if (HasFailed || (talk.ExitRequested && !IsFarewell))
                yield break;
            next = i + 1 < lines.Count ? Speak(lines[i + 1]) : null;
            yield return SayCR(lines[i], clip);
        }
    }

    private static string VoiceOf(CharacterInfo person) => person.VoiceID is { Length: > 0 } chosen
        ? chosen
        : AvatarBank.Current.FindAvatarInfoByID(person.AvatarID) is { } info ? AvatarBank.Current.ResolveVoiceProfile(info) : "";

    private static bool CanSpeak(CharacterInfo person) => !TTSService.IsMute && (TTSService.VoiceSupported(VoiceOf(person))
        ? TTSService.FindLanguage(VoiceOf(person), RoleplayLanguages.Current) is not null
        : AzureTextToSpeech.GetAzureTTSVoiceById(VoiceOf(person)) is not null);

    /// <returns>Null if nobody can speak it.</returns>
    public static async Task<AudioClip?> Speak(TalkLine line)
    {
        var (person, part, mood) = line;
        if (!CanSpeak(person))
            return null;
        string voice = VoiceOf(person);
        if (TTSService.VoiceSupported(voice))
        {
            string language = TTSService.FindLanguage(voice, RoleplayLanguages.Current)!;
            return await TTSService.GenerateAudioClip(part.Transcript, voice, mood.ToEmotionData(), language);
        }
        var older = AzureTextToSpeech.GetAzureTTSVoiceById(voice)!;
        var emotion = AzureEmotionData.Map(mood.ToEmotionData());
        return await AzureTextToSpeech.SynthesizeWav(part.Transcript, older with { EmotionalParameter = emotion }) is { } wav
            ? AudioUtility.ToAudioClip(wav, 0, "AzureTTS")
            : null;
    }

    private static SpeechPart WithSound(SpeechPart part, AudioClip? clip)
    {
        float seconds = clip?.Seconds ?? TextUtils.EsimatedTimeToRead(part.Transcript);
        return part with
        {
            Id = clip is null ? FormattableString.Invariant($"{AnimationManager.PauseClipID}{seconds}") : part.Id,
            Captions =
            [
                .. TextUtils.GenerateCaptionTimings(part.Transcript, seconds, ShortestCaption)
                    .Select(piece => new Caption(TextUtils.AsLiteral(piece.Text), piece.Start, AlwaysShow: clip is null)),
            ],
            ScriptAudio = [new ScriptAudio { LanguageCode = RoleplayLanguages.Current, Sound = clip }],
        };
    }

    private static IEnumerator PlayCR(SpeechPart part)
    {
        string captions = AppSettings.Features.VR ? CaptionsTarget.DEFAULT_CAPTIONS_ID : LLMConversationTemplate.CaptionsID;
        yield return AnimationManager.Instance!.PlayPart(part, allowCameraMovement: false, enableFastForward: true, captionsID: captions);
        (ScriptTarget.Find(captions, warnIfMissing: false) as CaptionsTarget)?.HideCaptions();
    }

    private void ShowSpeaker(TalkLine line, string status, bool isAwaited)
    {
        ScenarioManager.Instance!.CurrentSession?.SetState(LLMConversationSequence.CURRENT_SPEAKER, line.Person.AvatarName);
        talk.UI.SetStatusText(status);
        talk.UI.ToggleActionBasedObjects(isAwaited, ConversationActionType.Apicall);
    }

    /// <param name="clip">Null for a line that is only read.</param>
    /// <param name="type">Whether somebody in an audience speaks.</param>
    public IEnumerator SayCR(TalkLine line, AudioClip? clip, CharacterType type = CharacterType.Avatar)
    {
        var (person, part, _) = line;
        talk.UI.ShowOwnWords("");
        Said.LastWords = $"{Said.LastWords} {part.Transcript}".Trim();
        Said.LastLine = (type == CharacterType.LODAvatar ? Localisation.GetText("freeform/fromAudience") : person.AvatarName!, part.Transcript);
        var spoken = WithSound(part, clip);
        var start = World.Clock.LocalNow;
        var recording = DialogRecordingManager.Instance;
        var turn = recording?.StartCharacterTurn(part.Character, type);
        turn?.SetAudioClip(clip);
        turn?.SetSpeechPartData(spoken);
        yield return PlayCR(spoken);
        recording?.StopTurn();
        float seconds = clip?.Seconds ?? TextUtils.EsimatedTimeToRead(part.Transcript);
        ReportManager.Instance?.ReportTranscript.AddTranscript(
            new Transcript.Speaker(person.AvatarID ?? "", person.AvatarName!),
            new Transcript.Part(start, World.Clock.LocalNow, seconds, person.AvatarID ?? "", part.Transcript));
    }
}

/// <summary>Something that somebody is about to say.</summary>
/// <param name="Part">With its text as transcript.</param>
public sealed record TalkLine(CharacterInfo Person, SpeechPart Part, TalkMood Mood);

/// <summary>How a line is said.</summary>
/// <param name="Intensity">A number as text.</param>
/// <param name="Instruction">The same in words, for voices that understand them.</param>
public sealed record TalkMood(LLMEmotion Emotion, string Intensity = "1", string Instruction = "")
{
    public SerializableKeyValuePair[] ToEmotionData() => [new("emotion", $"{Emotion}"), new("intensity", Intensity), new("instruction", Instruction)];
}
