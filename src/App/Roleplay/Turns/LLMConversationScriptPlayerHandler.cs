using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.LanguageModel;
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

    private static readonly TalkMood _plain = new(LLMEmotion.chat, "1.0");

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
        var cast = Talk.Cast.ToList();
        cast.Shuffle();
        string language = RoleplayLanguages.Current;
        if (Script.GetLocalisedVersion(language, Data.Script) is { } script)
        {
            var lines = cast.Select((person, index) => FindLine(script, cast, index) is { } part ? new TalkLine(person, part, _plain) : null)
                .OfType<TalkLine>().ToList();
            yield return Script.IsLocaleMatch(script, language)
                ? new TalkVoice(Talk) { IsFarewell = Data.ScriptType == ScriptType.Exit }.SayCR(lines, Status)
                : ShowAlternativesCR(lines);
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

    /// <summary>By which somebody's lines are found in a script: their name and a word for their part.</summary>
    /// <param name="index">Their place in the order.</param>
    /// <param name="count">How many take part.</param>
    /// <returns>Null for who says nothing. Only the first says goodbye to a learner who leaves.</returns>
    internal static string? FindSectionID(ScriptType type, string name, int index, int count) => (type, index) switch
    {
        (ScriptType.Exit, > 0) => null,
        _ when count == 1 => $"{name}_{Solo}",
        (ScriptType.Intro, 0) => $"{name}_{First}_{count}",
        (ScriptType.Termination, 0) => $"{name}_{First}",
        _ => $"{name}_{Default}",
    };

    private SpeechPart? FindLine(Script script, List<CharacterInfo> cast, int index)
    {
        if (FindSectionID(Data.ScriptType, cast[index].AvatarName ?? "", index, cast.Count) is not { } id)
            return null;
        // Looked for by hand: that somebody has no line is no fault here.
        var section = script.Sections.Find(section => section.ID.Contains(id, StringComparison.Ordinal));
        return section is { Parts.Count: > 0 } ? section.GetRandomPart() : null;
    }

    /// <summary>Nobody wrote the lines in the language of the talk.</summary>
    private static IEnumerator ShowAlternativesCR(IEnumerable<TalkLine> lines)
    {
        var shown = new HashSet<string>();
        foreach (var line in lines)
        {
            if (Localisation.TryGetMultilingualAlternativeText(line.Part.Id, out string text) && shown.Add(text))
                yield return SystemUIManager.ShowCR(SystemUIManager.UIType.FitText, new PopupOptions("", text, Localisation.GetText("OK")));
        }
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
            GiveUp();
        else
            Talk.RequestPlayer(isFromInitRequest: true);
    }
}
