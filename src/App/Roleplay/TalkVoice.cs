using System.Collections;
using Mirevo.Analysis.Reports;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.LanguageModel;
using Mirevo.People;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.Voice.Sounds;
using Mirevo.Voice.Synthesis;

namespace Mirevo.Roleplay;

/// <summary>Gives people their voice for what was written a moment ago, with captions, and notes it for the report.</summary>
public sealed class TalkVoice(LLMConversationSequence talk)
{
    private const int ShortestCaption = 50;

    /// <summary>Somebody who has a voice could not say their line.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>It is said although the learner is about to leave.</summary>
    public bool IsFarewell { get; init; }

    private static World World => World.Current;

    /// <summary>The line with its sound, and read in silence if nobody can speak it.</summary>
    /// <param name="person">Who says it.</param>
    /// <param name="part">With its text as transcript.</param>
    /// <param name="status">What the learner reads meanwhile, as a term.</param>
    public IEnumerator SayCR(CharacterInfo person, SpeechPart part, TalkMood mood, string status)
    {
        var ui = talk.UI;
        ui.SetStatusText("dialog/llmConversationUI/apicall/wait");
        ui.ToggleActionBasedObjects(true, ConversationActionType.Apicall);
        var speaking = Speak(person, part.Transcript, mood);
        yield return speaking;
        ui.ToggleActionBasedObjects(false, ConversationActionType.Apicall);
        var clip = speaking.GetAwaiter().GetResult();
        bool isUnwanted = talk.ExitRequested && !IsFarewell;
        HasFailed = clip is null && CanSpeak(person);
        if (HasFailed || isUnwanted)
            yield break;
        ui.ShowOwnWords("");
        ui.SetStatusText(status);
        RoleplayState.Current.LastWords = $"{RoleplayState.Current.LastWords} {part.Transcript}".Trim();
        var start = World.Clock.LocalNow;
        yield return PlayCR(WithSound(part, clip));
        Note(person, part.Transcript, start, clip?.Seconds ?? TextUtils.EsimatedTimeToRead(part.Transcript));
    }

    private static string VoiceOf(CharacterInfo person) => person.VoiceID is { Length: > 0 } chosen
        ? chosen
        : AvatarBank.Current.FindAvatarInfoByID(person.AvatarID) is { } info ? AvatarBank.Current.ResolveVoiceProfile(info) : "";

    private static bool CanSpeak(CharacterInfo person) =>
        TTSService.FindLanguage(VoiceOf(person), RoleplayLanguages.Current) is not null || AzureTextToSpeech.GetAzureTTSVoiceById(VoiceOf(person)) is not null;

    private static async Task<AudioClip?> Speak(CharacterInfo person, string text, TalkMood mood)
    {
        string voice = VoiceOf(person);
        if (TTSService.VoiceSupported(voice))
        {
            return TTSService.FindLanguage(voice, RoleplayLanguages.Current) is { } language
                ? await TTSService.GenerateAudioClip(text, voice, mood.ToEmotionData(), language)
                : null;
        }
        if (AzureTextToSpeech.GetAzureTTSVoiceById(voice) is not { } older)
            return null;
        var emotion = AzureEmotionData.Map(mood.ToEmotionData());
        return await AzureTextToSpeech.SynthesizeWav(text, older with { EmotionalParameter = emotion }) is { } wav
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

    private static void Note(CharacterInfo person, string text, DateTime start, float seconds) =>
        ReportManager.Instance?.ReportTranscript.AddTranscript(
            new Transcript.Speaker(person.AvatarID ?? "", person.AvatarName ?? ""),
            new Transcript.Part(start, World.Clock.LocalNow, seconds, person.AvatarID ?? "", text));
}

/// <summary>How a line is said.</summary>
/// <param name="Intensity">A number as text.</param>
/// <param name="Instruction">The same in words, for voices that understand them.</param>
public sealed record TalkMood(LLMEmotion Emotion, string Intensity = "1", string Instruction = "")
{
    public SerializableKeyValuePair[] ToEmotionData() => [new("emotion", $"{Emotion}"), new("intensity", Intensity), new("instruction", Instruction)];
}
