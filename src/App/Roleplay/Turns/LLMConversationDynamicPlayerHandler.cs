/*
 * Turns the messages of the last reply into spoken lines and then passes the turn on. WorkCR
 * matches each message to somebody in the cast, MakeLine parses its JSON into words and mood,
 * MakePart adds gesture and face, and TalkVoice says the result. Afterwards comes the termination
 * script if the talk has ended, otherwise the learner's recording; a line that cannot be made or
 * spoken leads to GiveUp instead.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.LanguageModel;
using Mirevo.People;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.Voice.Synthesis;
using Newtonsoft.Json;

namespace Mirevo.Roleplay.Turns;

/// <summary>Lets people say what was answered to the learner, in the mood that was chosen for it.</summary>
public sealed class LLMConversationDynamicPlayerHandler : TalkHandler<LLMConversationDynamicPlayerConfig>
{
    /// <summary>
    /// Keys in the JSON of a message. They are looked up with exact case, so "Message" would not be
    /// found.
    /// </summary>
    private const string Message = "message";
    private const string EmotionalTone = "emotional_tone";
    private const string EmotionalIntensity = "emotional_intensity";

    private static readonly string[] _maleAnimations = ["gesticulate1", "gesticulate9", "questioning"];
    private static readonly string[] _femaleAnimations = ["gesticulate1", "gesticulate4", "questioning"];

    /// <summary>A message without words repeats those before it.</summary>
    private string _reply = "";

    protected override IEnumerator WorkCR()
    {
        UI.UpdateButtonStates(action: false, exit: true, report: true);
        var cast = Talk.Cast;
        // A reply without messages is fine if the other side has ended the talk: no line is said
        // and the termination script follows.
        if ((Said.Messages.Count == 0 && !Said.LLMTerminatedChat) || cast.Length == 0)
        {
            GiveUp();
            yield break;
        }
        // Messages from a name outside the cast are dropped silently, while one that cannot be
        // read stays as null and counts as a failure below. The list is built once, because
        // MakeLine changes _reply and MakePart picks a gesture at random.
        var lines = Said.Messages.Where(static message => message.IsSpoken)
            .Select(message => (Person: Array.Find(cast, person => message.Name!.Equals(person.AvatarName, StringComparison.OrdinalIgnoreCase)), message))
            .Where(static line => line.Person is not null)
            .Select(line => MakeLine(line.Person!, line.message))
            .ToList();
        // What was understood is heard before the learner reads that the rest was not.
        var voice = new TalkVoice(Talk);
        // Stops at the first null: of a good line, an unreadable one and another good one, only
        // the first is heard, and then GiveUp follows.
        yield return voice.SayCR([.. lines.TakeWhile(static line => line is not null).OfType<TalkLine>()], "dialog/llmConversationUI/player/playing");
        if (voice.HasFailed || lines.Contains(null))
        {
            GiveUp();
            yield break;
        }
        if (Said.LLMTerminatedChat)
            Talk.RequestScriptedPlayer(ScriptType.Termination);
        else
            Talk.RequestRecord(retry: false);
        // Not reached after a failure, so a reply that broke off does not count as an exchange.
        Said.CurrentExchangeId++;
    }

    protected override void GiveUp()
    {
        if (Data.IsFromInitRequest)
            Talk.ConversationInitError();
        else
            Talk.ConversationReplyError();
    }

    /// <summary>
    /// Expects a flat object. Plain numbers become text, so an intensity of 2 arrives as "2"; a
    /// nested object throws and gives null, as does empty content.
    /// </summary>
    private static Dictionary<string, string>? Parse(string? content)
    {
        try
        {
            return JsonConvert.DeserializeObject<Dictionary<string, string>>(content ?? "");
        }
        catch (JsonException error)
        {
            MVLogger.Log($"Error parsing the JSON input: {error.Message}", LogClassification.Transcript);
            return null;
        }
    }

    /// <summary>
    /// A missing or unknown tone falls back to chat, so an odd mood never costs the line.
    /// </summary>
    private static LLMEmotion FindEmotion(string? tone) =>
        Enum.GetValues<LLMEmotion>().Where(emotion => $"{emotion}".Equals(tone, StringComparison.OrdinalIgnoreCase)).FirstOrDefault(LLMEmotion.chat);

    /// <returns>Null if there is nothing to say.</returns>
    private TalkLine? MakeLine(CharacterInfo person, LLMConversationMessage message)
    {
        if (Parse(message.Content) is not { } content)
            return null;
        // Only a missing or null message repeats the words before it. An empty one replaces them
        // and makes the line null, which ends in GiveUp.
        _reply = content.GetValueOrDefault(Message) ?? _reply;
        if (string.IsNullOrWhiteSpace(_reply))
            return null;
        var emotion = FindEmotion(content.GetValueOrDefault(EmotionalTone));
        string intensity = content.GetValueOrDefault(EmotionalIntensity) is { Length: > 0 } given ? given : "1";
        return new TalkLine(person, MakePart(person, emotion), new TalkMood(emotion, intensity, message.TtsInstruction));
    }

    /// <summary>
    /// Takes the words from _reply, so MakeLine has to set that first. Without an avatar the gender
    /// is Other, which uses the male gestures, and the stance is chosen as for somebody not
    /// standing.
    /// </summary>
    private SpeechPart MakePart(CharacterInfo person, LLMEmotion emotion)
    {
        var avatar = AvatarManager.Instance!.GetAvatar(person.AvatarName);
        var gender = avatar?.Gender ?? Gender.Other;
        string[] gestures = gender == Gender.Female ? _femaleAnimations : _maleAnimations;
        return new SpeechPart
        {
            Id = "dynamic_part",
            Character = person.AvatarName!,
            Transcript = TextUtils.KeepMarks(_reply, RoleplayLanguages.Current.Split('-')[0]),
            Animations =
            [
                new AvatarDirection
                {
                    Subject = person.AvatarName!,
                    Animation = gestures[Random.Shared.Next(gestures.Length)],
                    LookAt = "user",
                    Emotion = LLMAnimationMapping.Current.GetFacialByLLMEmotion(emotion),
                    Stance = LLMAnimationMapping.Current.GetStanceByLLMEmotion(emotion, avatar?.IsStanding == true, gender),
                    AttractAvatarsAttention = false,
                },
            ],
        };
    }
}
