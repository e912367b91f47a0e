/*
 * Replays one recorded turn at a time as a coroutine: PlayTurn sets ElapsedTime and picks a
 * routine by the kind of turn and by what was recorded. A character turn with speech part and
 * audio goes through AnimationManager; other character turns and the voice of user turns go
 * through PlayVoice, around which PlayUserTurn also moves slides and the learner's body. These
 * routines share ElapsedTime, which they advance, and read IsPaused and IsInUserPOV anew on each
 * frame. BeginSpeaking and EndSpeaking enclose the speech, so that the looks follow whoever talks.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Recording;
using Mirevo.Dialogs.Speaking;
using Mirevo.Engine.Audio;
using Mirevo.SceneStaging.Slides;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Replay;

/// <summary>Lets people say again what they said in one turn of a recorded conversation, and look at each other.</summary>
/// <param name="owner">Runs it.</param>
internal sealed class DialogPlaybackTurnHandler(Component owner)
{
    private const string User = "user";

    /// <summary>
    /// Null between turns, and also while somebody speaks who was not found.
    /// </summary>
    private Avatar? _speaker;
    private Avatar? _speakerBefore;

    /// <summary>Seconds into the turn.</summary>
    public float ElapsedTime { get; set; }

    public bool IsPaused { get; set; }

    /// <summary>The learner looks out of their own eyes, so their body does not move by itself.</summary>
    public bool IsInUserPOV { get; set; }

    private static Avatar? UserAvatar => AvatarManager.Instance?.UserAvatar;

    private static CaptionsTarget? CaptionScreen => ScriptTarget.Find(CaptionsTarget.DEFAULT_CAPTIONS_ID) as CaptionsTarget;

    /// <summary>
    /// A pause of the replay or a soft pause of the application: either one stops the clock and the
    /// voice in PlayVoice.
    /// </summary>
    private bool IsHeld => IsPaused || AppSettings.SoftPaused;

    /// <summary>All but the learner's own body, in the order in which they came.</summary>
    public static List<Avatar> FindOthers() =>
        [.. (AvatarManager.Instance?.GetActiveAvatars(includeUser: true) ?? []).Where(static one => one != UserAvatar)];

    /// <summary>However it ends, nobody speaks afterwards.</summary>
    /// <param name="startTime">Seconds into the turn.</param>
    public IEnumerator PlayTurn(DialogTurnData turn, float startTime)
    {
        // PlayTurn is no iterator itself, so the time is set, and an unknown kind of turn throws,
        // at the call and not at the first step of the coroutine.
        ElapsedTime = startTime;
        return turn switch
        {
            UserDialogTurnData answer => PlayUserTurn(answer),
            CharacterDialogTurnData { SpeechPartData: { } part, CharacterAudio: { } voice } reply => PlayCharacterTurn(reply, part, voice),
            CharacterDialogTurnData reply => PlayVoice(Find(reply.CharacterName), reply.CharacterAudio, reply.SpeechPartData?.Transcript ?? "", reply.Duration),
            _ => throw new ArgumentException($"Unknown kind of turn: {turn.GetType().Name}."),
        };
    }

    /// <summary>Everybody looks at the learner's body, and that at whom the learner talked to.</summary>
    public void UpdateAvatarLookAtTargets()
    {
        var others = FindOthers();
        foreach (var one in others)
            one.LookAt(UserAvatar);
        // If A spoke last and the learner speaks now, the body looks at A. If A is gone, or nobody
        // has spoken yet, it looks at the first of the others.
        var partner = _speaker is not null && _speaker != UserAvatar ? _speaker : _speakerBefore.Exists() ? _speakerBefore : others.FirstOrDefault();
        UserAvatar?.LookAt(partner);
    }

    /// <summary>Captions as they were shown, or would have been.</summary>
    private static List<Caption> MakeCaptions(string text, float duration) =>
        TextUtils.GenerateCaptionTimings(text, duration).ConvertAll(static piece => new Caption(piece.Text, piece.Start));

    private static Avatar? Find(string character) => AvatarManager.Instance?.GetAvatar(character, errorOnNotFound: false);

    /// <summary>
    /// Builds a part that AnimationManager can play. Captions are timed anew over the length of the
    /// recorded voice, and the clip goes in directly as Sound, so no asset reference is needed.
    /// </summary>
    private static SpeechPart ToSpeechPart(SerializableSpeechPart part, AudioClip voice) => new()
    {
        Id = part.Id,
        Character = part.Character,
        Transcript = part.Transcript,
        OverlapTime = part.OverlapTime,
        Captions = MakeCaptions(part.Transcript, voice.Seconds),
        Animations = part.Animations.ConvertAll(static one => new AvatarDirection
        {
            TimeCode = one.TimeCode,
            Subject = one.Subject,
            Animation = one.Animation,
            // Who looked at the learner would now look at whoever watches.
            LookAt = !AppSettings.Features.VR && one.LookAt.Equals(User, StringComparison.OrdinalIgnoreCase) ? "" : one.LookAt,
            Emotion = one.Emotion,
            Stance = one.Stance,
        }),
        ScriptAudio = [new ScriptAudio { LanguageCode = AppSettings.CurrentLanguageCode, Sound = voice }],
    };

    private IEnumerator PlayCharacterTurn(CharacterDialogTurnData turn, SerializableSpeechPart part, AudioClip voice)
    {
        if (AnimationManager.Instance is not { } speech)
            yield break;
        BeginSpeaking(Find(part.Character));
        // Runs as a routine of its own beside this one, so it has to be stopped in the finally
        // block when the turn ends early.
        var line = owner.StartRoutine(speech.PlayPart(
            ToSpeechPart(part, voice), allowCameraMovement: false, fromTime: ElapsedTime, enableFastForward: true));
        try
        {
            // Ends with the line or at the recorded duration, whichever comes first: a line of 6
            // seconds in a turn of 4 is cut off at 4.
            while (!line.IsDone && ElapsedTime < turn.Duration)
            {
                speech.IsHeld = IsPaused;
                yield return null;
                // AnimationManager keeps the time here. A value that somebody else sets during the
                // turn is overwritten after the next frame.
                ElapsedTime = speech.CurrentPlayTime;
            }
        }
        finally
        {
            // AnimationManager is shared, so the hold is lifted even if the replay was paused when
            // the turn ended.
            speech.IsHeld = false;
            line.Stop();
            speech.Interrupt();
            EndSpeaking();
        }
    }

    private IEnumerator PlayUserTurn(UserDialogTurnData turn)
    {
        var recorder = turn.Motion is { Frames.Count: > 0 } ? UserAvatar?.AvatarRecorder : null;
        var slides = turn is { SlideTimings.SlideTimings.Count: > 0, SlidesDocumentId: not null } ? PlayerSlidesRecorder.Instance : null;
        bool moves = false;
        // ElapsedTime stands still during this wait, because only PlayVoice advances it: slow
        // slides take no time from the turn.
        if (slides is not null)
            yield return PlayerSlidesRecorder.PrepareForPlayback(turn.SlidesDocumentId!);
        try
        {
            slides?.StartPlayback(turn.SlideTimings!);
            slides?.GoToPlayback(ElapsedTime);
            var voice = PlayVoice(UserAvatar, turn.UserAudio, turn.Transcript, turn.Duration);
            // The voice is stepped by hand, so disposing it falls to this method. That runs the
            // finally block of PlayVoice when the turn is broken off, before slides and body are
            // stopped below.
            using var ending = voice as IDisposable;
            while (voice.MoveNext())
            {
                slides?.IsPlaybackPaused = IsPaused;
                // Both equal means that the body is in the wrong state. With both false, the
                // learner watches from outside and the body stands still, so it starts; with both
                // true, it moves although they look out of it, so it stops.
                if (recorder is not null && moves == IsInUserPOV)
                    Move(moves = !IsInUserPOV);
                if (moves && IsHeld)
                    recorder!.PausePlayback();
                else if (moves)
                    recorder!.ResumePlayback();
                yield return voice.Current;
            }
        }
        finally
        {
            slides?.StopPlayback();
            if (moves)
                Move(false);
        }

        void Move(bool state)
        {
            if (state)
            {
                recorder!.Recording = turn.Motion!;
                recorder.PrepareForPlayback();
                recorder.StartPlayback();
                // The view may change in the middle of a turn, so the recording jumps to where the
                // voice is by now.
                recorder.GoToPlayback(ElapsedTime);
                UserAvatar!.SetIK(true);
                return;
            }
            // The loop may have left the recorder paused, so it is resumed before it is cleaned
            // up.
            recorder!.ResumePlayback();
            recorder.CleanUpAfterPlayback();
            // A body that is puppeting keeps its IK.
            if (UserAvatar is { Puppeting: false } body)
                body.SetIK(false);
        }
    }

    /// <summary>A voice with captions. Without a voice, there is time to read.</summary>
    private IEnumerator PlayVoice(Avatar? speaker, AudioClip? clip, string text, float duration)
    {
        BeginSpeaking(speaker);
        var voice = speaker?.VoiceSource ?? owner.Object.GetOrAdd<AudioSource>();
        // The clip's own length wins over the recorded duration, which counts only where there is
        // no clip.
        float length = clip?.Seconds ?? duration;
        var captions = new CaptionCues(MakeCaptions(text, length));
        try
        {
            Say(clip);
            // Comes after Say, which puts the clip into the source, and is limited to the length
            // in case the start lies beyond the end.
            if (clip is not null && ElapsedTime > 0)
                voice.Time = Math.Min(ElapsedTime, length);
            while (ElapsedTime < length)
            {
                if (IsHeld)
                    voice.Pause();
                else
                    voice.Resume();
                // Beginning at second 3 with captions at 0, 2 and 5, the first call skips to the
                // one from 2, which is still being read. Switching captions on or off makes the
                // latest due again, so that Show can display or hide it.
                while (captions.TryTake(ElapsedTime, out var caption))
                    Show(speaker, caption.Part);
                yield return null;
                // Counted by the world's clock and not by the source, so turns without a voice
                // advance too. The hold is asked for again, as it may have changed during the
                // frame.
                if (!IsHeld)
                    ElapsedTime += owner.World.Clock.Delta;
            }
        }
        finally
        {
            Say(null);
            CaptionScreen?.HideCaptions();
            EndSpeaking();
        }

        void Say(AudioClip? sound)
        {
            // People say it themselves; for nobody, or somebody who has been removed since, the
            // source is set by hand. Null silences both.
            if (speaker.Exists())
            {
                speaker.Say(sound);
                return;
            }
            voice.Stop();
            voice.Clip = sound;
            if (sound is not null)
                voice.Play();
        }
    }

    private static void Show(Avatar? speaker, string text)
    {
        if (CaptionScreen is not { } screen)
            return;
        if (!AppSettings.CaptionsEnabled)
        {
            screen.HideCaptions();
            return;
        }
        text = TextUtils.AsLiteral(text);
        // What the learner or nobody in particular says is shown as own text, without a name, and
        // without a body at the general place for captions.
        if (speaker is not null && speaker != UserAvatar)
            screen.DisplayCaptions(text, speaker.Transform.Position, isGeneric: false, speaker.Object.Name);
        else
            screen.DisplayOwn(text, speaker?.Transform.Position ?? screen.GetGeneralCaptionTargetPosition());
    }

    private void BeginSpeaking(Avatar? speaker)
    {
        // Set before the looks are updated, as these depend on it.
        _speaker = speaker;
        UpdateAvatarLookAtTargets();
    }

    private void EndSpeaking()
    {
        // The learner is not remembered, so that in their next turn their body still looks at
        // whoever spoke before them.
        if (_speaker != UserAvatar)
            _speakerBefore = _speaker;
        _speaker = null;
    }
}
