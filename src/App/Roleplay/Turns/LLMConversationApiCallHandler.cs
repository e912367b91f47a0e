/*
 * Sends one of three requests, to open the talk, to answer or to give tips, and hands over to the
 * step that fits the result. Send starts the request without waiting and returns the response
 * whose status WorkCR watches.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.LanguageModel;

namespace Mirevo.Roleplay.Turns;

/// <summary>Tells the other side what the learner said, and waits for the reply.</summary>
public sealed class LLMConversationApiCallHandler : TalkHandler<LLMConversationApiCallConfig>
{
    protected override IEnumerator WorkCR()
    {
        UI.UpdateButtonStates(action: false, exit: true, report: false);
        UI.SetStatusText(Data.LabelKey);
        UI.ToggleActionBasedObjects(true, ConversationActionType.Apicall);
        var response = Send();
        if (Data is { Opens: true, UserFirstMessage: null })
        {
            Talk.RequestScriptedPlayer(ScriptType.Intro); // People greet while the first reply is on its way.
            yield break;
        }
        // A wish to leave ends the wait too, even if no reply has come.
        yield return Wait.While(() => response.Status == LLMResponseStatus.Waiting && !Talk.ExitRequested);
        UI.ToggleActionBasedObjects(false, ConversationActionType.Apicall);
        if (response.Status == LLMResponseStatus.Failed)
            GiveUp();
        else if (Data.AsksForTips)
            Talk.RequestHelpScreen();
        else
            Talk.RequestPlayer(isFromInitRequest: false);
    }

    /// <summary>
    /// Opening is tested first, as in Send, so an error is reported for the same kind of request
    /// that was sent.
    /// </summary>
    protected override void GiveUp()
    {
        if (Data.Opens)
            Talk.ConversationInitError();
        else if (Data.AsksForTips)
            Talk.HelpGenerationError();
        else
            Talk.ConversationReplyError();
    }

    private LLMConversationResponse Send()
    {
        // The request runs under the talk's LeftToken. The first reply arrives in InitResponse;
        // answers and tips share ChatResponse.
        var token = Talk.LeftToken;
        Talk.Run(Data.AsksForTips ? LLMConversationManager.AskForTips(Talk.Kind, token)
            : Data.Opens
            ? LLMConversationManager.Open(Talk.Kind, Data.UserFirstMessage, Talk.ChatInitOverrides, Talk.NodeName, token)
            : LLMConversationManager.Answer(token));
        var conversation = LLMConversationManager.Conversation!;
        return Data.Opens ? conversation.InitResponse : conversation.ChatResponse;
    }
}
