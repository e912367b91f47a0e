/*
 * Plays one question per run: Said.CurrentExchangeId picks it from Said.Questions, AskCR has it
 * synthesised and spoken, and GoOn requests what follows and moves the number on. The
 * QuestionRound is kept in Said, so that later runs go on with the same one. Once the number
 * reaches the count of questions, the run lowers the hands, marks the chat as terminated and
 * requests the exit. If WorkCR fails, GiveUp reports a reply error instead.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Avatars.Audience;
using Mirevo.Dialogs.Recording;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.Voice.Synthesis;

namespace Mirevo.Roleplay.Turns;

/// <summary>
/// Lets somebody in the audience ask the next question, which the learner answers then. Without an audience a voice asks, and
/// without questions the round is over.
/// </summary>
public sealed class LLMConversationQnAPlayerHandler : TalkHandler<LLMConversationDynamicPlayerConfig>
{
    private const string Voice = "Voice of the audience";

    private static readonly string[] _maleAnimations = ["gesticulate1", "gesticulate4", "gesticulate6", "gesticulate9"];
    private static readonly string[] _femaleAnimations = ["gesticulate1", "gesticulate2", "gesticulate4", "steepling"];
    private static readonly TalkMood _plain = new(LLMEmotion.chat);

    protected override IEnumerator WorkCR()
    {
        int number = Said.CurrentExchangeId;
        // With three questions, number 2 is the last to be asked and 3 ends the round. With none,
        // even 0 ends it, before a round need exist, hence the null check.
        if (number >= Said.Questions.Count)
        {
            MVLogger.Log("LLMConversationQnAPlayerHandler: Terminating QnA session - no more questions left");
            Said.Round?.LowerHands();
            Said.LLMTerminatedChat = true;
            Talk.RequestExit();
            yield break;
        }
        UI.UpdateButtonStates(action: false, exit: true, report: false);
        UI.SetStatusText("dialog/llmConversationUI/player/question");
        yield return null;
        var round = Said.Round ??= new QuestionRound(AvatarManager.Instance!.CurrentLODAvatarSetup, Said.Questions.Count);
        yield return AskCR(round, number);
        UI.ShowCanvas();
        GoOn();
    }

    /// <summary>The learner is not asked to answer what nobody asked.</summary>
    protected override void GiveUp() => Talk.ConversationReplyError();

    private static TalkLine MakeLine(LODAvatar? asker, int number)
    {
        string name = asker?.Object.Name ?? Voice;
        string[] gestures = asker?.Gender == Gender.Female ? _femaleAnimations : _maleAnimations;
        var person = new CharacterInfo
        {
            AvatarID = name,
            AvatarName = $"{Localisation.GetText("freeform/audienceTranscriptTitle")}  {number}",
            VoiceID = asker?.VoiceID ?? TTSService.Voices.FirstOrDefault()?.VoiceKey,
        };
        // The language is cut to its first part, so "en-US" becomes "en". Without an asker no
        // animation is set, and the gestures picked above go unused.
        var part = new SpeechPart
        {
            Id = "dynamic_part",
            Character = name,
            Transcript = TextUtils.KeepMarks(Said.Questions[number], RoleplayLanguages.Current.Split('-')[0]),
            Animations = asker is null ? [] : [new AvatarDirection { Subject = name, Animation = gestures[Random.Shared.Next(gestures.Length)] }],
        };
        return new TalkLine(person, part, _plain);
    }

    private IEnumerator AskCR(QuestionRound round, int number)
    {
        var asker = round.FindAsker(number);
        // Without an asker, MakeLine names the character after Voice, so a target of that name has
        // to exist before the line is said. It is made only if none is found, so later questions
        // share it.
        if (asker is null && ScriptTarget.Find(Voice, warnIfMissing: false) is null)
            MakeVoice();
        var line = MakeLine(asker, number);
        // Synthesis runs while the hands go up. It is awaited below, so GetResult reads a finished
        // result and does not block.
        var voice = TalkVoice.Speak(line);
        yield return round.RaiseHandsCR(number); // The voice may be ready at once.
        yield return voice;
        round.LowerHands();
        yield return Wait.Seconds(0.5f);
        if (asker is not null)
            yield return round.Single(asker, isOn: true);
        yield return Wait.Seconds(0.5f);
        // The learner may have asked to leave during the waits above. Then the line is skipped,
        // but the asker is still switched off below.
        if (!Talk.ExitRequested)
            yield return new TalkVoice(Talk).SayCR(line, voice.GetAwaiter().GetResult(), CharacterType.LODAvatar);
        if (asker is not null)
            yield return round.Single(asker, isOn: false);
        yield return Wait.Seconds(1);
        ScenarioManager.Instance!.CurrentSession?.SetState(LLMConversationSequence.CURRENT_SPEAKER, Localisation.GetText("freeform/audience"));
    }

    private void GoOn()
    {
        if (Said.LLMTerminatedChat)
            Talk.RequestScriptedPlayer(ScriptType.Termination);
        else
            Talk.RequestRecord(retry: false);
        // If AskCR fails, GoOn is not reached and the number stays where it was.
        Said.CurrentExchangeId++;
    }

    /// <summary>It lasts as long as the talk.</summary>
    private void MakeVoice()
    {
        var voice = new SceneObject(Voice, Talk.Object);
        voice.Add<AudioSource>();
        voice.Add<ScriptTarget>();
    }
}
