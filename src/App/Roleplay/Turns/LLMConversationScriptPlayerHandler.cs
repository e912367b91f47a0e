using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.LanguageModel;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.UI;
using Mirevo.Voice.Synthesis;

namespace Mirevo.Roleplay.Turns;

/// <summary>
/// People greet the learner and take their leave, in random order, with lines that are written for them. Whoever has no line
/// says nothing.
/// </summary>
public sealed class LLMConversationScriptPlayerHandler : TalkHandler<LLMConversationScriptPlayerConfig>
{
    private const string Solo = "solo";
    private const string First = "first";
    private const string Default = "default";

    private readonly HashSet<string> _shownAlternativeTexts = [];

    private string Status => Data.ScriptType switch
    {
        ScriptType.Intro => "dialog/llmConversationUI/player/intro",
        ScriptType.Termination => "dialog/llmConversationUI/player/termination",
        _ => "dialog/llmConversationUI/player/exit",
    };

    protected override IEnumerator WorkCR()
    {
        UI.UpdateButtonStates(action: false, exit: Data.ScriptType == ScriptType.Intro, report: false);
        yield return null;
        var cast = RoleplayChoices.Cast.ToList();
        cast.Shuffle();
        string language = RoleplayLanguages.Current;
        if (Script.GetLocalisedVersion(language, Data.Script) is { } script)
        {
            bool isSpoken = Script.IsLocaleMatch(script, language);
            for (int i = 0; i < cast.Count && !IsCutShort(); i++)
            {
                if (FindLine(script, cast, i) is { } line)
                    yield return isSpoken ? SayCR(cast[i], line) : ShowAlternativeCR(line);
            }
        }
        if (Data.ScriptType == ScriptType.Intro)
            yield return WaitForReplyCR();
        else
            Talk.RequestExit();
    }

    protected override void GiveUp()
    {
        if (Data.ScriptType == ScriptType.Intro)
            Talk.ConversationInitError();
        else
            Talk.RequestExit();
    }

    /// <summary>The learner left during the greeting.</summary>
    private bool IsCutShort() => Data.ScriptType == ScriptType.Intro && Talk.ExitRequested;

    /// <param name="index">Their place in the order. Only the first says goodbye to a learner who leaves.</param>
    private SpeechPart? FindLine(Script script, List<CharacterInfo> cast, int index)
    {
        string? kind = (Data.ScriptType, index) switch
        {
            (ScriptType.Exit, > 0) => null,
            _ when cast.Count == 1 => Solo,
            (ScriptType.Intro, 0) => $"{First}_{cast.Count}",
            (ScriptType.Termination, 0) => First,
            _ => Default,
        };
        if (kind is null)
            return null;
        string wanted = $"{cast[index].AvatarName}_{kind}";
        // Looked for by hand: that somebody has no line is no fault here.
        var section = script.Sections.Find(section => section.ID.Contains(wanted, StringComparison.Ordinal));
        return section is { Parts.Count: > 0 } ? section.GetRandomPart() : null;
    }

    private IEnumerator SayCR(CharacterInfo person, SpeechPart line)
    {
        ScenarioManager.Instance!.CurrentSession?.SetState(LLMConversationSequence.CURRENT_SPEAKER, person.AvatarName);
        yield return new TalkVoice(Talk) { IsFarewell = Data.ScriptType == ScriptType.Exit }
            .SayCR(person, line, new TalkMood(LLMEmotion.chat, "1.0"), Status);
    }

    /// <summary>Nobody wrote the line in the language of the talk.</summary>
    private IEnumerator ShowAlternativeCR(SpeechPart line)
    {
        if (Localisation.TryGetMultilingualAlternativeText(line.Id, out string text) && _shownAlternativeTexts.Add(text))
            yield return SystemUIManager.ShowCR(SystemUIManager.UIType.FitText, new PopupOptions("", text, Localisation.GetText("OK")));
    }

    private IEnumerator WaitForReplyCR()
    {
        var response = LLMConversationManager.Conversation!.InitResponse;
        if (response.Status == LLMResponseStatus.Waiting)
        {
            UI.ToggleActionBasedObjects(true, ConversationActionType.Apicall);
            UI.SetStatusText("dialog/llmConversationUI/initAiStart");
            yield return Wait.While(() => response.Status == LLMResponseStatus.Waiting && !Talk.ExitRequested);
        }
        UI.ToggleActionBasedObjects(false, ConversationActionType.Apicall);
        if (response.Status == LLMResponseStatus.Failed)
            Talk.ConversationInitError();
        else
            Talk.RequestPlayer(isFromInitRequest: true);
    }
}
