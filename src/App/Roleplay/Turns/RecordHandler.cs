using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Analysis.Reports;
using Mirevo.Avatars;
using Mirevo.Dialogs.Recording;
using Mirevo.Engine.Timing;
using Mirevo.LanguageModel;
using Mirevo.Sessions.Profiles;
using Mirevo.UI.Recording;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Roleplay.Turns;

/// <summary>The learner's turn, spoken or typed.</summary>
public abstract class RecordHandler : TalkHandler<LLMConversationRecordConfig>
{
    private const string Terms = "dialog/llmConversationUI/record";

    /// <summary>Seconds of voice.</summary>
    private const float ShortestAnswer = 0.5f;

    private bool _isMeasuring;

    /// <summary>What the strip says while the learner speaks; empty while they don't.</summary>
    private string _status = "";

    /// <summary>What was understood before the phrase that is being said.</summary>
    private string _finished = "";

    private bool _hasBegun;
    private bool _isPressed;
    private bool _wantsHelp;

    /// <summary>The learner leaves, or wants help or to answer in the other way before they say anything.</summary>
    protected bool IsOver => Talk.ExitRequested || _wantsHelp || HasOtherWish;

    /// <summary>The learner has pressed the button since this was asked last.</summary>
    protected bool TakePress()
    {
        bool pressed = _isPressed;
        _isPressed = false;
        return pressed;
    }

    /// <summary>An audience only listens: whoever was heard has answered, though nobody could write it down.</summary>
    private bool WasHeardByAudience => Talk.Kind.Mode == LLMConversationMode.QnA
        && Reports.ReportMetricsHelper.UserPerformanceTake.VoiceMetadata.VoicedSeconds >= ShortestAnswer;

    /// <summary>The learner types and wants to speak, or the other way round. Whoever has begun ends as they began.</summary>
    private bool HasOtherWish => !_hasBegun && Keys.VoiceAlternativeInput.Value != UI.OffersTyping;

    /// <summary>There is something to answer, and the learner has not begun.</summary>
    private bool CanHelp => !_hasBegun && !Said.UserOpens;

    private static ReportManager Reports => ReportManager.Instance!;

    private static DialogRecordingManager? Recording => DialogRecordingManager.Instance;

    private static SpeechRecognitionManager? Speech => SpeechRecognitionManager.Instance;

    protected override IEnumerator WorkCR()
    {
        // Whoever cannot be heard types, but only until they can be heard again.
        yield return VoiceCheck.RunAsync(Talk.LeftToken, RoleplayLanguages.Current);
        UI.OffersTyping = Keys.VoiceAlternativeInput.Value;
        UI.UpdateButtonStates(action: true, exit: true, report: Said.Messages.Count > 0, help: CanHelp);
        UI.OfferTurn($"{Terms}/{FindInstruction()}");
        if (Said.LastLine is (var name, var text) && AppSettings.CaptionsEnabled)
            UI.ShowWordsOf(name, text);
        yield return UI.OffersTyping ? WaitToTypeCR() : SpeakCR();
        if (_wantsHelp)
        {
            UI.SetStatusText($"{Terms}/helpRequested");
            Talk.RequestTips();
        }
        else if (HasOtherWish)
        {
            Talk.RequestRecord(Data.Retry);
        }
    }

    protected override void GiveUp() => Talk.ConversationReplyError();

    /// <summary>Until the learner wants to speak.</summary>
    protected abstract IEnumerator WaitForStartCR();

    /// <summary>Until the learner has done.</summary>
    protected abstract IEnumerator ListenCR();

    /// <summary>Something was understood.</summary>
    protected virtual void Hear()
    {
    }

    /// <summary>As long as the learner has said nothing, they may still ask for help or type.</summary>
    protected virtual bool BeginsWithWords => false;

    /// <summary>Seconds at the end in which nothing was said.</summary>
    protected virtual float SilenceAtEnd => 0;

    protected override void ProcessEvents(ActivityEvent happening)
    {
        base.ProcessEvents(happening);
        _isPressed |= happening.Activity == LearnerActivity.LLMConversationActionClicked;
        _wantsHelp |= happening.Activity == LearnerActivity.LLMConversationHelpMeClicked && CanHelp;
    }

    protected override void Update()
    {
        if (_status.Length > 0)
            TellIfHeard();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopHearing();
        if (!_isMeasuring)
            return; // The next answer may have begun.
        ReportManager.Instance?.ReportMetricsHelper.Abandon();
        Recording?.CancelTurn();
    }

    private static void LetPeopleListen(bool state)
    {
        foreach (var avatar in AvatarManager.Instance?.GetActiveAvatars(includeUser: false) ?? [])
            avatar.SetListeningToUserBehaviour(state);
    }

    private string FindInstruction() =>
        UI.OffersTyping ? "type/instruction" : Data.Retry ? "tryAgain" : Said.UserOpens ? "instructionUserStart" : "instruction";

    private IEnumerator SpeakCR()
    {
        yield return WaitForStartCR();
        if (IsOver)
            yield break;
        ScreenReaderManager.Instance?.BeSilent(); // Or it would be heard as the learner's words.
        _hasBegun = !BeginsWithWords;
        Recording?.StartUserTurn();
        _isMeasuring = true;
        yield return Reports.StartCollectingSample(RoleplayLanguages.Current, Talk.ContextId);
        UI.ToggleActionBasedObjects(true, ConversationActionType.Record);
        UI.UpdateButtonStates(action: true, exit: true, report: false, help: CanHelp);
        TellIfHeard();
        UI.ShowAction(isRecording: true);
        var start = World.Clock.LocalNow;
        double from = World.Clock.Time;
        Speech?.PhraseSaidEvent += HearPart;
        Speech?.PhraseProcessedEvent += HearPhrase;
        LetPeopleListen(true);
        yield return ListenCR();
        float duration = (float)(World.Clock.Time - from);
        StopHearing();
        UI.ToggleActionBasedObjects(false, ConversationActionType.Record);
        UI.UpdateButtonStates(action: false, exit: true, report: false);
        UI.SetStatusText($"{Terms}/finished");
        UI.ShowAction(isRecording: false);
        Speech?.TrimDurationOnStop = SilenceAtEnd;
        yield return Reports.StopCollectingSample();
        _isMeasuring = false;
        if (_wantsHelp || HasOtherWish)
            Recording?.CancelTurn();
        else
            HandOver(Reports.ReportMetricsHelper.GetUserSpokenTranscript().Trim(), start, duration);
    }

    /// <summary>Who is not heard would talk in vain.</summary>
    private void TellIfHeard()
    {
        string status = MVMicrophone.Instance is { MicrophoneAccessError: true } ? "voiceMicrophoneGone"
            : Speech is { HasServiceFailed: true } ? "voiceErrorUnknown"
            : $"{Terms}/recording";
        if (status != _status)
            UI.SetStatusText(_status = status);
    }

    private void StopHearing()
    {
        _status = "";
        Speech?.PhraseSaidEvent -= HearPart;
        Speech?.PhraseProcessedEvent -= HearPhrase;
        LetPeopleListen(false);
    }

    private void HearPart(string text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return; // A noise.
        if (CanHelp)
            UI.UpdateButtonStates(action: true, exit: true, report: false);
        _hasBegun = true;
        Hear();
        UI.ShowOwnWords($"{_finished} {text}".Trim());
    }

    private void HearPhrase(string text)
    {
        HearPart(text);
        _finished = $"{_finished} {text}".Trim();
    }

    private IEnumerator WaitToTypeCR()
    {
        yield return Wait.Until(() => TakePress() || IsOver);
        if (IsOver)
            yield break;
        _hasBegun = true;
        Recording?.StartUserTurn();
        _isMeasuring = true;
        yield return Reports.StartCollectingSample(RoleplayLanguages.Current, Talk.ContextId, isTyped: true);
        UI.HideCanvas();
        UI.UpdateButtonStates(action: false, exit: false, report: false);
        var start = World.Clock.LocalNow;
        double from = World.Clock.Time;
        var panel = TypingPanel.Show(Talk);
        yield return Wait.Until(() => panel.IsDone || Talk.ExitRequested);
        yield return panel.HideCR();
        UI.ShowCanvas();
        UI.UpdateButtonStates(action: false, exit: true, report: false);
        yield return Reports.StopCollectingSample(panel.Text);
        _isMeasuring = false;
        HandOver(panel.Text, start, (float)(World.Clock.Time - from));
    }

    private void HandOver(string text, DateTime start, float duration)
    {
        UI.ShowOwnWords(text);
        if (string.IsNullOrWhiteSpace(text) && !WasHeardByAudience)
        {
            Recording?.CancelTurn();
            Talk.RequestRecord(retry: true);
            return;
        }
        (Recording?.CurrentTurn as UserDialogTurn)?.SetUserTranscript(text);
        Recording?.StopTurn();
        string clear = Reports.ReportMetricsHelper.UserPerformanceTake.TranscriptMetric.ClearTranscript;
        (Said.UserMessage, Said.QuotableMessage, Said.LastWords) = (text, clear.Trim() == text ? null : clear, "");
        string id = UserProfileManager.Instance?.UserProfile.ID ?? "";
        Reports.ReportTranscript.AddTranscript(
            new Transcript.Speaker(id, Transcript.USER),
            new Transcript.Part(start, World.Clock.LocalNow, duration, id, text) { ClearText = clear });
        if (Said.UserOpens)
            Talk.InitialiseConversationLLM(text);
        else
            Talk.AdvanceConversation();
    }
}
