using Mirevo.Avatars.Faces;
using Mirevo.Avatars.Motion;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;
using Mirevo.People;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using Mirevo.Voice.Surroundings;

namespace Mirevo.Avatars;

/// <summary>
/// Somebody in the scene, made from an entry of the <see cref="AvatarBank"/>: the one place from which they are told what
/// to do. A script's command is the tag of an animation.
/// </summary>
public sealed partial class Avatar(AvatarInfo info) : ScriptTarget, IPausable
{
    public AvatarInfo Info { get; } = info;

    public string AvatarBankID => Info.ID;

    public Gender Gender => Info.Gender;

    public AnimationPlayer? AnimationPlayer { get; private set; }

    public AudioSource? VoiceSource { get; private set; }

    public VoiceLipSync? LipSync { get; private set; }

    public EyesAndHead? EyesAndHead { get; private set; }

    public Face? Face { get; private set; }

    public PlayerIKRecorder? AvatarRecorder { get; private set; }

    /// <summary>The eyes, which others look at.</summary>
    public MVGazeTarget? GazeTarget { get; private set; }

    /// <summary>Follows the head.</summary>
    public Transform HeadTransform => VoiceSource?.Transform ?? Transform;

    public float EyeHeightWhenSitting => ChairHeight + ((GetSittingEyeHeight(Gender) - ChairHeight) * Transform.LocalScale.Y);

    public float EyeHeightWhenStanding => GetStandingEyeHeight(Gender) * Transform.LocalScale.Y;

    /// <summary>About where the head is, whatever it does at the moment.</summary>
    public Vector3 AverageHeadPosition =>
        Transform.Position + (Vector3.UnitY * (IsStanding ? EyeHeightWhenStanding : EyeHeightWhenSitting));

    /// <summary>Metres: what somebody sits on does not grow with them.</summary>
    private const float ChairHeight = 0.46f;

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    /// <summary>Metres from the floor up to the eyes of who sits.</summary>
    public static float GetSittingEyeHeight(Gender gender) => gender == Gender.Male ? 1.3053f : 1.2711f;

    public static float GetStandingEyeHeight(Gender gender) => gender == Gender.Male ? 1.6759f : 1.5813f;

    public override void SetCommand(string command) => Animate(command);

    public void SetEmotionTo(Emotions emotion) => Face?.SetEmotion(emotion);

    /// <summary>Speaks with moving lips; null silences.</summary>
    public void Say(AudioClip? clip)
    {
        LipSync?.LipsyncActive = clip is not null || EmbodiedByUser; // The learner can speak at any time.
        if (VoiceSource is not { } voice)
            return;
        voice.Stop();
        (voice.Clip, voice.Pitch, voice.Loop) = (clip, 1, false);
        AudioEnvironmentSettings.ApplyVoiceDistanceOverride(voice);
        voice.Play();
        if (AppSettings.SoftPaused)
            voice.Pause(); // Until that ends.
    }

    /// <summary>Looks somebody in the eyes; null lets the eyes rest.</summary>
    public void LookAt(Avatar? other)
    {
        if (other is null)
            LookAt((Transform?)null);
        else if (!Puppeting || !AppSettings.Features.VR) // Then the learner looks.
            LookAt(AppSettings.Features.VR && Rig?.CurrentPoVAvatar == other ? Rig.EyeTransform : other.GazeTarget?.Transform);
    }

    public void LookAt(Transform? target)
    {
        if (target is null)
            EyesAndHead?.BeginLook(null);
        else
            EyesAndHead?.LookAtTarget = target; // Eye contact comes and goes as before.
    }

    /// <summary>Nobody sees the body.</summary>
    public bool IsHidden => !Object.ActiveInTree || Object.FindChild(AvatarBody.Meshes) is { ActiveSelf: false };

    /// <summary>Only the body vanishes: voice, gaze and all that runs go on.</summary>
    public void SetHidden(bool hidden)
    {
        Object.FindChild(AvatarBody.Meshes)?.ActiveSelf = !hidden;
        if (AvatarManager.Instance is { } people && people.IsUserAvatar(this))
            people.AnnounceVisibility(!hidden);
    }

    /// <summary>The learner's own body still moves with them.</summary>
    public void OnSoftPauseStateChange(bool state)
    {
        if (state)
            VoiceSource?.Pause();
        else
            VoiceSource?.Resume();
        if (!Puppeting || AvatarManager.Instance?.GetCurrentlyEmbodiedAvatar() == this)
            return;
        SetIK(!state);
        PlayerRigManager.Instance?.ShowDefaultHands(state);
    }

    protected override void OnCreate()
    {
        AnimationPlayer = Object.Find<AnimationPlayer>();
        _head = Object.Find<Skeleton>()?["Head"];
        _ownEyeHeight = Object.Find<Skeleton>()?["LeftEye"].BodyPosition.Y ?? GetStandingEyeHeight(Gender);
        IK = Object.Find<FullBodyTargets>();
        EyesAndHead = Object.Find<EyesAndHead>();
        Face = Object.Find<Face>();
        AvatarRecorder = Object.Find<PlayerIKRecorder>();
        LipSync = Object.Find<VoiceLipSync>();
        VoiceSource = Object.FindInChildren<AudioSource>(inactive: true);
        GazeTarget = Object.FindAllInChildren<MVGazeTarget>(inactive: true).Find(static target => target.ID == GazeTracking.EyesID);
        AvatarManager.RaiseEmbodimentChange(this, false);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        EnvironmentManager.Instance?.ShowHidePropsBelongingTo(Object.Name, true);
    }

    protected override void OnDisable() => EnvironmentManager.Instance?.ShowHidePropsBelongingTo(Object.Name, false);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        CurrentSeat?.Leave(this);
        EnvironmentManager.Instance?.RemovePropsBelongingTo(Object.Name);
    }

    protected override void Update()
    {
        UpdatePose();
        Listen();
        Think();
    }
}
