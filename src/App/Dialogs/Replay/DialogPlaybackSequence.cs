/*
 * Runs the whole replay as one coroutine, TimelineCR: choose the turns, ask, change bodies, play,
 * change back, ask again. The buttons for moving about do not touch the running turn. They leave a
 * request in _navigation, which the loop in PlayCR checks once a frame before it stops one turn
 * and starts another. Pausing goes straight to _player. _turn, _times and _navigation count
 * positions in the filtered _turns, so DetermineTurnsToPlay has to come first in the timeline.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Dialogs.Recording;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Swap;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Dialogs.Replay;

/// <summary>
/// Brings the learner into the body of whom they talked to, and plays their conversation again, turn by turn. Who skips it
/// stays in the body whose eyes they looked out of.
/// </summary>
public sealed class DialogPlaybackSequence : Sequence
{
    public const string RepeatOut = "repeatOut";

    /// <summary>What the question before answers for who does not want to watch, and that after for who wants to again.</summary>
    private const int First = 0;

    /// <summary>Seconds for the view to settle after a change of bodies.</summary>
    private const float SettleDelay = 0.1f;

    /// <summary>
    /// Gives the order, ids and durations of what is played. The content that is heard and seen is
    /// loaded again for each turn in PlayTurnCR.
    /// </summary>
    private readonly List<DialogTurnData> _turns = [];
    private DialogPlaybackTurnHandler _player = null!;
    private DialogPlaybackCameraHandler _views = null!;
    private DialogPlaybackTimeHandler _times = null!;
    private DialogPlaybackNavigationHandler _navigation = null!;
    private MirevoVfxHandler _effect = null!;
    /// <summary>
    /// Position in _turns. PlayCR moves it, and the button handlers read it to know where a jump
    /// starts from.
    /// </summary>
    private int _turn;

    public enum PlaybackMode
    {
        Full,

        /// <summary>Only what the learner said.</summary>
        UserOnly,
        CharacterOnly,
    }

    public required DialogPlaybackControlsUI Controls { get; init; }

    public required DialogUI TextUI { get; init; }

    /// <summary>
    /// DialogPlaybackNode sets this after it has instantiated the sequence, so it is read in the
    /// timeline and not in OnCreate.
    /// </summary>
    public string SessionId { get; set; } = "";

    public PlaybackMode Mode { get; set; }

    /// <summary>The learner has just seen it, and is not asked before.</summary>
    public bool IsReplay { get; set; }

    public string LocalisationBase { get; set; } = "dialog/dialogPlayback";

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    /// <summary>Seconds since the start of the first turn.</summary>
    private float CurrentTime => _times.FindStart(_turn) + _player.ElapsedTime;

    protected override void OnCreate()
    {
        _effect = new MirevoVfxHandler(Object.Find<MirevoVfxController>());
        _player = new DialogPlaybackTurnHandler(this);
        // The camera instruction is taken now, before any change of bodies, so that the learner's
        // own view can be restored at the end.
        _views = new DialogPlaybackCameraHandler(_player, CameraDirector.Instance?.LastPlayedInstruction);
        Controls.OnPlayPause += () => Pause(!_player.IsPaused);
        // _navigation does not exist yet; DetermineTurnsToPlay creates it. The lambdas read the
        // field only when a button is pressed, so it must not be passed as a method group here, as
        // _views is below.
        Controls.OnNext += () => Go(() => _navigation.Next(_turn));
        Controls.OnPrevious += () => Go(() => _navigation.Previous(_turn));
        Controls.OnRewind10 += () => Go(() => _navigation.Rewind(CurrentTime));
        Controls.OnForward10 += () => Go(() => _navigation.Forward(CurrentTime));
        Controls.OnChangeCamera += _views.SwitchToNextPOV;
        Controls.OnClose += () => _navigation.Close();
    }

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        DetermineTurnsToPlay();
        if (!IsReplay)
        {
            yield return AskCR("start");
            if (TextUI.SelectedOption == First)
                yield break;
        }
        // The bar appears only after the change of bodies, and is gone before the change back.
        yield return EnterPartnerCR();
        yield return Controls.Dialog.ShowCR();
        yield return PlayCR();
        yield return Controls.Dialog.HideCR();
        yield return ReturnToUserBodyCR();
        yield return AskCR("exit");
        // A repeat needs the recording again, so it is deleted only on the other answer.
        if (TextUI.SelectedOption == First)
            NodeOwner?.OnExit(RepeatOut);
        else
            DialogRecordingManager.DeleteAllRecordedData();
    }

    private void DetermineTurnsToPlay()
    {
        _turns.AddRange(DialogRecordingManager.Instance?.LoadTurns(SessionId) ?? []);
        // Has to happen before the durations are collected below, or the start times would belong
        // to other turns than the indexes in _turns.
        if (Mode != PlaybackMode.Full)
            _turns.RemoveAll(turn => turn.TurnType != (Mode == PlaybackMode.UserOnly ? DialogTurnType.User : DialogTurnType.Character));
        _times = new DialogPlaybackTimeHandler(_turns.ConvertAll(static turn => turn.Duration));
        _navigation = new DialogPlaybackNavigationHandler(_times);
    }

    /// <summary>
    /// The texts come from keys such as dialog/dialogPlayback/start/button1. The partner's name
    /// fills the avatar placeholder, and is empty if no partner is found.
    /// </summary>
    private IEnumerator AskCR(string question)
    {
        var names = new Dictionary<string, string?> { ["avatar"] = FindPartner()?.Object.Name ?? "" };
        string text = Mustache.Replace(GetText("text"), names);
        return TextUI.RunCR(text, "", GetText("button1"), GetText("button2"));

        string GetText(string term) => Localisation.GetText($"{LocalisationBase}/{question}/{term}");
    }

    /// <summary>The first who said something, if they have a body.</summary>
    private Avatar? FindPartner() => _turns.OfType<CharacterDialogTurnData>().FirstOrDefault() is { CharacterType: CharacterType.Avatar } turn
        ? AvatarManager.Instance?.GetAvatar(turn.CharacterName, errorOnNotFound: false)
        : null;

    private IEnumerator EnterPartnerCR()
    {
        // With UserOnly no character turns are left to find a partner in, so the first active
        // avatar other than the learner's takes that place.
        var partner = FindPartner() ?? AvatarManager.Instance?.GetActiveAvatars(includeUser: false).FirstOrDefault();
        yield return SwapCR(partner);
        _views.OnPlaybackStarted();
    }

    private IEnumerator ReturnToUserBodyCR()
    {
        yield return SwapCR(AvatarManager.Instance?.UserAvatar);
        // Comes after the swap, so that the camera instruction applies to the learner's own body.
        _views.RestoreOwnView();
    }

    /// <summary>Who watches from the side has no body to leave, and is there at once.</summary>
    private IEnumerator SwapCR(Avatar? goal)
    {
        if (goal is null || Rig is not { } rig || rig.CurrentPoVAvatar == goal)
            yield break;
        if (rig.CurrentPoVAvatar is not { } before)
        {
            rig.SwitchToAvatarsPoV(goal, PlayerRig.PoVMode.Embodied);
            yield break;
        }
        yield return _effect.PerformMirevoCR(before, goal, PlayerRig.PoVMode.Embodied);
        yield return Wait.Seconds(SettleDelay);
    }

    private IEnumerator PlayCR()
    {
        Controls.SetTotalTime(_times.TotalDuration);
        Controls.InitializeTimelineMarkers(_times.TurnStartTimes);
        Pause(false);
        for (float start = 0; _turn < _turns.Count && !_navigation.IsOver;)
        {
            // Set before the turn is loaded, so that the bar already shows the new position while
            // the disk is read.
            _player.ElapsedTime = start;
            var playing = StartRoutine(PlayTurnCR(_turns[_turn], start));
            // Ends when the turn has played out, a jump is wanted or the replay is closed.
            // Rewinding at 12 seconds, for example, leaves a request for second 2, and the next
            // frame leaves this loop.
            while (!playing.IsDone && _navigation is { Request: null, IsOver: false })
            {
                Controls.UpdateTime(CurrentTime);
                yield return null;
            }
            // Stops a turn that was left early. Without a request the next turn follows from its
            // start; after the last one, _turn equals the count and the outer loop ends.
            playing.Stop();
            (_turn, start) = _navigation.TakeRequest() ?? (_turn + 1, 0);
        }
        Controls.SetPlayingState(false);
    }

    private IEnumerator PlayTurnCR(DialogTurnData turn, float startTime)
    {
        DialogTurnData? whole = null;
        yield return LoadAsync();
        // A turn that could not be loaded ends the routine at once, and PlayCR goes on with the
        // next.
        if (whole is not null)
            yield return _player.PlayTurn(whole, startTime);

        async Task LoadAsync() =>
            whole = await DialogRecordingManager.Instance!.LoadTurnFromDisk(SessionId, turn.TurnId, turn.TurnType);
    }

    /// <summary>
    /// Sets the player and the play button together, so that the icon and IsPlaying match what
    /// happens.
    /// </summary>
    private void Pause(bool state)
    {
        _player.IsPaused = state;
        Controls.SetPlayingState(!state);
    }

    /// <summary>Whoever goes somewhere wants to see it play.</summary>
    private void Go(Action request)
    {
        // Playing resumes even if the request is not taken up, as when going forward in the last
        // tenth of a second.
        request();
        Pause(false);
    }
}
