using System.Collections;
using Mirevo.Analysis.Reports;
using Mirevo.Core.Errors;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Recording;
using Mirevo.LanguageModel;
using Mirevo.LanguageModel.Coaching;
using Mirevo.Roleplay.Turns;
using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Activities;
using Mirevo.UI.Recording;
using Mirevo.Voice.Access;
using Mirevo.Voice.Synthesis;

namespace Mirevo.Roleplay;

/// <summary>
/// A free talk: the learner says whatever they like, and people answer. It runs one activity at a time, and each asks for the
/// one that follows.
/// </summary>
public sealed class LLMConversationSequence : Sequence
{
    public const string CURRENT_SPEAKER = "currentSpeaker";

    private readonly ActivitiesMachine _machine = new();
    private Activity? _requested;
    private bool _exit;

    public required LLMConversationUI UI { get; init; }

    public TalkKind Kind { get; set; }

    public Script? IntroScript { get; set; }

    /// <summary>Said when the learner leaves early.</summary>
    public Script? ExitScript { get; set; }

    /// <summary>Said when the talk has come to its end.</summary>
    public Script? TerminationScript { get; set; }

    /// <summary>Keys of the session's state that change what is played.</summary>
    public IReadOnlyList<string> ChatInitOverrides { get; set; } = [];

    /// <summary>What the answers are about, for the report.</summary>
    public string ContextId { get; set; } = "";

    /// <summary>The answers of the steps before count, too.</summary>
    public bool AppendToPreviousMetrics { get; set; }

    /// <summary>The learner wants to leave: nothing follows but the farewell.</summary>
    public bool ExitRequested { get; private set; }

    /// <summary>Ends what belongs to the talk when the step is left.</summary>
    public CancellationToken LeftToken => Token;

    /// <summary>By which the talk is found again.</summary>
    public string NodeName { get; set; } = "";

    /// <summary>Who takes part.</summary>
    public CharacterInfo[] Cast => Kind.Mode == LLMConversationMode.AICoach
        ? AICoachSettingsHelper.GetAICoachCharacterInfo() is { } coach ? [coach] : []
        : RoleplayChoices.Cast;

    private static RoleplayState State => RoleplayState.Current;

    public void InitialiseConversationLLM(string? userMessage = null) => RequestHandler<LLMConversationApiCallHandler>(
        new LLMConversationApiCallConfig(this, userMessage is null ? "dialog/llmConversationUI/initAiStart" : "dialog/llmConversationUI/initUserStart")
        {
            Opens = true,
            UserFirstMessage = userMessage,
        });

    /// <summary>The learner has said something. An audience has its questions already.</summary>
    public void AdvanceConversation()
    {
        if (Kind.Mode == LLMConversationMode.QnA)
            RequestPlayer(isFromInitRequest: false);
        else
            RequestHandler<LLMConversationApiCallHandler>(new LLMConversationApiCallConfig(this, "dialog/llmConversationUI/apicall/wait"));
    }

    /// <param name="isFromInitRequest">The reply is the first one.</param>
    public void RequestPlayer(bool isFromInitRequest)
    {
        var data = new LLMConversationDynamicPlayerConfig(this, isFromInitRequest);
        if (Kind.Mode == LLMConversationMode.QnA)
            RequestHandler<LLMConversationQnAPlayerHandler>(data);
        else
            RequestHandler<LLMConversationDynamicPlayerHandler>(data);
    }

    public void RequestScriptedPlayer(ScriptType type) => RequestHandler<LLMConversationScriptPlayerHandler>(
        new LLMConversationScriptPlayerConfig(this, type));

    /// <param name="retry">Nothing was understood.</param>
    public void RequestRecord(bool retry)
    {
        var data = new LLMConversationRecordConfig(this, retry);
        if (RoleplayChoices.GetUserSelectedRoleplayVoiceMode() == VoiceMode.realTime)
            RequestHandler<LLMConversationRecordHandlerRealTime>(data);
        else
            RequestHandler<LLMConversationRecordHandlerTurnTaking>(data);
    }

    /// <summary>The learner does not know what to say. In the same exchange they see the same tips again.</summary>
    public void RequestTips()
    {
        if (State.Tips is { Tips.Count: > 0 } known && known.ExchangeId == State.CurrentExchangeId)
            RequestHelpScreen();
        else
            RequestHandler<LLMConversationApiCallHandler>(new LLMConversationApiCallConfig(this, "dialog/llmConversationUI/record/helpRequested") { AsksForTips = true });
    }

    public void RequestHelpScreen() =>
        RequestHandler<LLMConversationHelpScreenHandler>(new LLMConversationHelpScreenConfig(this, State.Tips?.Tips ?? []));

    /// <summary>Ends the step.</summary>
    public void RequestExit() => _exit = true;

    /// <summary>The learner leaves early.</summary>
    public void UserTriggeredExit()
    {
        if (ExitRequested)
            return;
        RequestScriptedPlayer(ScriptType.Exit);
        ExitRequested = true;
        AnimationManager.Instance?.Interrupt();
    }

    public void ConversationInitError() => Fail(ErrorConsts.LLM_CONVERSATION_INIT_FAILED, Explain(LLMConversationManager.Conversation?.InitResponse), Restart);

    public void ConversationReplyError() =>
        Fail(ErrorConsts.LLM_CONVERSATION_REPLY_FAILED, Explain(LLMConversationManager.Conversation?.ChatResponse), () => RequestRecord(retry: false));

    public void HelpGenerationError()
    {
        if (!ExitRequested)
        {
            ErrorHandlingManager.Instance!.HandleError(
                ErrorConsts.LLM_CONVERSATION_HELP_TIPS_FAILED, Environment.StackTrace, () => RequestRecord(retry: false), hardpause: false,
                Explain(LLMConversationManager.Conversation?.ChatResponse));
        }
    }

    protected override void OnCreate() => Object.Add(new PauseHold { Kind = PauseHold.Kinds.Turn });

    protected override IEnumerator TimelineCR()
    {
        Begin();
        yield return VoiceCheck.RunAsync(Token, RoleplayLanguages.Current);
        yield return TTSService.Initialise(FindProvider());
        if (State.FirstSpeaker == LLMConversationSpeaker.User)
            RequestRecord(retry: false);
        else
            InitialiseConversationLLM();
        for (; !_exit; GoOn())
            yield return null;
    }

    protected override void OnDestroy()
    {
        VoiceTokenManager.SuppressLoading = false;
        EventsManager.Unsubscribe<ActivityEvent>(ProcessEvents);
        _machine.Dispose();
    }

    /// <summary>Upper and lower case count.</summary>
    private static TTSProvider FindProvider() => Enum.TryParse(
        CustomisationsStorage.Current.GetCurrentCustomisationValue<string>(CustomisationsStorage.CUSTOMISATION_TTS_PROVIDER_KEY), out TTSProvider provider)
        ? provider
        : TTSProvider.Azure;

    /// <summary>Whoever has a language model of their own reads what is wrong with it, and where that can be mended.</summary>
    /// <returns>Null for what the learner cannot mend.</returns>
    private static string? Explain(LLMConversationResponse? response) =>
        response?.Error is { SettingsFile: { } file, Msg: { } answer }
            ? Localisation.GetText("dialog/llmConversationUI/ownModel")
                .Replace("{answer}", TextUtils.AsLiteral(answer)).Replace("{file}", TextUtils.AsLiteral(file))
            : null;

    private void Begin()
    {
        VoiceTokenManager.SuppressLoading = true;
        RoleplayState.Begin(Kind.Mode == LLMConversationMode.Normal ? RoleplayChoices.GetFirstSpeaker() : LLMConversationSpeaker.AI);
        UI.ConfigureUI("", Kind.Mode);
        if (!AppendToPreviousMetrics)
            ReportManager.Instance?.Initialise();
        DialogRecordingManager.Instance?.InitializeSession("LLMConversation");
        ScenarioManager.Instance?.CurrentSession?.SetState(CURRENT_SPEAKER, Cast is [var first, ..] ? first.AvatarName : Localisation.GetText("freeform/audience"));
        EventsManager.Subscribe<ActivityEvent>(ProcessEvents);
    }

    private void ProcessEvents(ActivityEvent happening)
    {
        if (happening.Activity == LearnerActivity.LLMConversationTerminateClicked)
            UserTriggeredExit();
    }

    /// <summary>A later request takes the place of one that has not begun.</summary>
    private void RequestHandler<T>(LLMConversationActivityData data) where T : ActivityHandler, new()
    {
        if (!ExitRequested && !_exit)
            _requested = new Activity(new Template(typeof(T).Name, static root => root.Add<T>()), data);
    }

    private void GoOn()
    {
        if (_requested is not { } next || _machine.MachineRunning)
            return;
        _requested = null;
        _machine.InitialiseMachine([next], Object);
        _machine.StartMachine();
    }

    private void Restart()
    {
        State.RestartRequired = true;
        RequestExit();
    }

    /// <summary>Whoever leaves anyway need not hear of it.</summary>
    private void Fail(string code, string? reason, Action goOn)
    {
        if (!ExitRequested)
            ErrorHandlingManager.Instance!.HandleError(code, Environment.StackTrace, exitCallback: RequestExit, primaryCallback: goOn, description: reason);
    }
}
