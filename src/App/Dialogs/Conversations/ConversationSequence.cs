using System.Collections;
using Mirevo.Avatars;
using Mirevo.Core.Commands;
using Mirevo.Dialogs.Phone;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Placement;
using Mirevo.Voice.Recognition;

namespace Mirevo.Dialogs.Conversations;

/// <summary>People ask, the learner chooses an answer, and they react to it. At the end the weak answers can be lived again.</summary>
public sealed partial class ConversationSequence : Sequence, ICommand
{
    /// <summary>Seconds before the first word.</summary>
    private const float PauseAtStart = 2;

    private readonly List<ConversedResponse> _responses = [];
    private Script? _script;
    private Avatar? _talkingAvatar;

    // Nothing was asked yet, so a skip leaves out what is said until then.
    private bool _isOpening;
    private bool _skip;

    /// <summary>Category of the answer, id of the question, and whether it was a best answer.</summary>
    public event Action<string, string, bool>? OnAnswerGiven;

    /// <summary>Nobody has decided yet how the step is left: a listener may do so.</summary>
    public event Action? OnCustomExitPort;

    public event Action? OnConversationStarted;

    public event Action? OnConversationEnded;

    /// <summary>A new question, not one that is asked again.</summary>
    public event Action? OnNewDialog;

    public Conversation Conversation { get; set; } = new();

    /// <summary>Add-ons, and what else goes along with the conversation, such as a screen.</summary>
    public IReadOnlyList<StepTemplate> Addons { get; set; } = [];

    public required OptionsDialog OptionsDialog { get; init; }

    /// <summary>Shows advice, and praise at the end.</summary>
    public required DialogUI FeedbackUI { get; init; }

    /// <summary>Shows advice that somebody writes to the learner.</summary>
    public required PhoneUI PhonePopupDialog { get; init; }

    public required ReviewDialog ReviewUI { get; init; }

    public required ReplayBanner ReplayUI { get; init; }

    /// <summary>Questions that were answered well at the first try.</summary>
    public int Score { get; private set; }

    private ConversationTexts Texts => field ??= new ConversationTexts(Conversation.ID);

    /// <summary>Keeps all panels of steps before the learner.</summary>
    private PositionForUser? Screen => Object.Box().Canvas?.Object.Find<PositionForUser>();

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    public void Invoke(Command command)
    {
        if (command == Command.SkipNode)
            RequestSkip();
    }

    protected override void OnStart()
    {
        _script = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, Conversation.Script);
        CommandsCentre.RegisterCommandReceiver(this);
        base.OnStart();
    }

    protected override void Update()
    {
        if (Screen is { Enabled: false, IsOutOfSight: true } screen)
            screen.Enabled = true; // They come after who looks at somebody else.
    }

    protected override void OnDestroy()
    {
        CommandsCentre.UnregisterCommandReceiver(this);
        Screen?.Enabled = true;
    }

    protected override bool HandleUserSkip()
    {
        if (!_isOpening)
            return false;
        _skip = true;
        AnimationManager.Instance?.Interrupt();
        return true;
    }

    protected override IEnumerator TimelineCR()
    {
        foreach (var addon in Addons.SelectMany(addon => addon.Instantiate(Object).FindAllInChildren<ConversationAddon>()))
            addon.ConversationSequence = this;
        AvatarManager.Instance?.SetupAvatarsFromScript(_script);
        yield return OpenCR();
        int next = 0;
        while (next >= 0 && next < Conversation.UserDialog.Count && !_skip)
            yield return PlayQuestionCR(Conversation.UserDialog[next], answer => next = FindNext(next, answer));
        End();
        yield return ReviewUICR();
        Leave(shouldRestart: next == Restarts);
    }

    protected override IEnumerator PostTimelineCR()
    {
        CommandsCentre.UnregisterCommandReceiver(this);
        return base.PostTimelineCR();
    }

    private IEnumerator OpenCR()
    {
        _isOpening = true;
        Conversation.ResetTally();
        Conversation.UserDialog.ForEach(static part => part.UserChoices.Clear());
        if (SpeechRecognitionManager.Instance is { } speech && AppSettings.VoiceRecognitionAllowed && !Keys.SpeechControl.Value)
        {
            yield return speech.InitAsync();
            speech.KeepFullRecording = false;
        }
        _talkingAvatar = AvatarManager.Instance?.GetActiveAvatars(includeUser: false).FirstOrDefault();
        ShowPeople();
        LookAtUser();
        yield return Wait.Seconds(PauseAtStart);
        OnConversationStarted?.Invoke();
    }

    private void End()
    {
        _isOpening = false;
        LookAtUser();
        OnConversationEnded?.Invoke();
        string categories = string.Concat(_responses.Select(static response => response.Category));
        ReportingManager.Post(
            Verbs.Conversed, Conversation.ID, new ConversedEvent(_responses, categories, _responses.Sum(static response => response.Time)));
    }

    private void Leave(bool shouldRestart)
    {
        if (shouldRestart)
            NodeOwner?.OnExit(ConversationNode.Restart);
        else if (Conversation.CategorisedAnswers)
        {
            NodeOwner?.OnExit(ConversationNode.PortOf(Conversation.CheckForEvenlyDistributed
                ? Conversation.CheckIfCategoryTalliesAreEvenlyDistributed()
                : Conversation.CalculateWinningCategory()));
        }
        else
            OnCustomExitPort?.Invoke();
    }

    private void LookAtUser()
    {
        if (!Conversation.AvatarsLookAtUser)
            return;
        foreach (var avatar in AvatarManager.Instance?.GetActiveAvatars(includeUser: false) ?? [])
            avatar.LookAt(Rig?.CameraTransform);
    }

    /// <summary>As the content wants it, or whoever talks, with room beside the face.</summary>
    private void ShowPeople()
    {
        if (Conversation.CameraInstruction?.IsAssigned() == true)
        {
            CameraDirector.Instance?.PlayCameraInstruction(Conversation.CameraInstruction);
        }
        else if (Conversation.EnableCameraPanForQuestions && _talkingAvatar is { } avatar && !AppSettings.Features.VR)
        {
            var point = avatar.HeadTransform.Position - 0.3f * Vector3.UnitY - 0.5f * avatar.Transform.Right;
            Rig?.CameraController?.LookAt(point, fov: 45, verticalDisplacement: 0, animate: true);
        }
    }

    /// <summary>
    /// With a headset, they stand between the learner and whoever asks. They leave the face free, because they keep to the
    /// lower edge of their canvas.
    /// </summary>
    private void PlaceOptions()
    {
        if (!AppSettings.Features.VR || _talkingAvatar is not { } avatar || Rig is not { } rig || Screen is not { } screen)
            return;
        screen.Enabled = false;
        PositionHelper.BelowFace(screen.Transform, rig.EyeTransform, avatar.HeadTransform);
    }

    private IEnumerator PlaySectionCR(string id, bool followSpeakers = false)
    {
        if (id.Length == 0 || _script?.GetSectionUsingID(id) is not { } section || AnimationManager.Instance is not { } manager)
            yield break;
        TalkTo(section.Parts.LastOrDefault());
        yield return manager.PlaySection(section, followSpeakers ? TalkTo : null);
    }

    private void TalkTo(SpeechPart? part)
    {
        if (part is not null && AvatarManager.Instance?.GetAvatar(part.Character, errorOnNotFound: false) is { Object.ActiveInTree: true } avatar)
            _talkingAvatar = avatar;
    }
}
