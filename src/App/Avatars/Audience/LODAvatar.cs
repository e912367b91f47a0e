using Mirevo.Avatars.Faces;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.People.Moves;

namespace Mirevo.Avatars.Audience;

/// <summary>
/// One of an audience: lighter than an <see cref="Avatar"/>, so that many fit into a hall. They watch, react, clap, and can
/// ask something. A script's command is the tag of an animation.
/// </summary>
public sealed partial class LODAvatar(Gender gender) : ScriptTarget
{
    /// <summary>Seconds that the gaze lags behind what it follows.</summary>
    private const float LookAtPositionSmoothTime = 0.35f;

    /// <summary>Seconds to take up a look or to let it go.</summary>
    private const float LookAtWeightFadeDuration = 0.3f;

    private LookAt _lookAtIK = null!;
    private ITween? _lookFade;
    private float _look;
    private Spring _x;
    private Spring _y;
    private Spring _z;
    private SceneObject? _indicator;

    public Gender Gender { get; } = gender;

    /// <summary>By which questions are synthesised; empty for none.</summary>
    public string VoiceID { get; set; } = "";

    public Transform? LookAtTarget { get; private set; }

    public AvatarSeat? CurrentSeat { get; private set; }

    public AudioSource? AudioSource { get; private set; }

    /// <summary>Follows the head.</summary>
    public Transform GetHeadTransform() => AudioSource?.Transform ?? Transform;

    public override void SetCommand(string command) => Animate(command, Stances.Neutral);

    public void SetEmotionTo(Emotions emotion) => Object.Find<Face>()?.SetEmotion(emotion);

    /// <summary>Null lets the head follow the clips alone.</summary>
    public void SetLookAt(Transform? target)
    {
        if (target is not null && LookAtTarget is null)
            (_x, _y, _z) = (At(target.Position.X), At(target.Position.Y), At(target.Position.Z));
        if (target is null != LookAtTarget is null)
        {
            _lookFade?.Kill();
            _lookFade = Tween.Float(_look, target is null ? 0 : 1, LookAtWeightFadeDuration, look => _look = look).For(this);
        }
        LookAtTarget = target;

        static Spring At(float value) => new() { Value = value };
    }

    /// <summary>Whatever they did before, they are idle there.</summary>
    public void PlaceInSeat(AvatarSeat? seat)
    {
        if (CurrentSeat != seat)
            LeaveSeat();
        CurrentSeat = seat;
        if (seat is null)
        {
            MVLogger.Error("Avatars", $"Tried to place {Object.Name} in none existent seat");
            return;
        }
        seat.Take(this);
        Transform.Place(seat.Transform.Position, seat.Transform.Rotation);
        Play(FindIdle(), randomiseStartTime: true);
    }

    public void LeaveSeat() => CurrentSeat?.Leave(this);

    /// <summary>Marks who speaks, for learners whom no camera brings near.</summary>
    public void ToggleIndicator(bool enabled)
    {
        if (enabled)
            _indicator ??= MakeIndicator();
        _indicator?.ActiveSelf = enabled;
    }

    protected override void OnCreate()
    {
        _lookAtIK = Object.GetOrAdd<LookAt>();
        _player = Object.Get<AnimationPlayer>();
        AnimationSet ??= SharedAnimations.Current.AudienceAnimationSet;
        AudioSource = Object.FindInChildren<AudioSource>();
        FindShapes();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        LeaveSeat();
    }

    protected override void Update()
    {
        VaryIdle();
        Look();
    }

    protected override void LateUpdate()
    {
        MoveJaw();
        SwitchLipSync();
        Blink();
        CopyFace();
    }

    private void Look()
    {
        if (LookAtTarget is { } target)
        {
            var (goal, seconds) = (target.Position, World.Clock.Delta);
            _x.Follow(goal.X, LookAtPositionSmoothTime, seconds);
            _y.Follow(goal.Y, LookAtPositionSmoothTime, seconds);
            _z.Follow(goal.Z, LookAtPositionSmoothTime, seconds);
            _lookAtIK.Point = new Vector3(_x.Value, _y.Value, _z.Value);
        }
        _lookAtIK.Weight = _look * _ikStrength;
    }

    private SceneObject MakeIndicator()
    {
        var marker = new SceneObject("Indicator", AudioSource?.Object ?? Object);
        marker.Transform.LocalPosition = new Vector3(0, 0.4f, 0);
        marker.Transform.LocalRotation = Angles.FromEuler(45, 0, 45);
        var renderer = marker.Add<MeshRenderer>();
        renderer.Mesh = MeshShapes.Box(0.06f, 0.06f, 0.06f);
        renderer.Materials = [new Material(Shader.Unlit) { Colour = new Vector4(1, 0.75f, 0.3f, 1) }];
        return marker;
    }
}
