using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Sessions.Profiles;
using Mirevo.UI.Placement;
using Mirevo.Voice.Sounds;

namespace Mirevo.SceneStaging.Rig;

/// <summary>
/// The learner's place in the room: a root that is moved about, the eyes below it with the camera, and the hands. Others
/// find it as <see cref="PlayerRigManager.ActiveRig"/>.
/// </summary>
public sealed partial class PlayerRig : Component
{
    /// <summary>Metres from a seat to the eyes of whoever sits on it.</summary>
    public const float StandardHeightAboveSeat = 0.75f;

    private const float FadeSeconds = 0.3f;

    private long _lastTransport = -1;

    public enum ReferencePoint
    {
        /// <summary>A pose is that of the root.</summary>
        Ground,

        /// <summary>The height of a pose is that of the eyes.</summary>
        Eye,
    }

    /// <summary>How the learner sees out of somebody.</summary>
    public enum PoVMode
    {
        /// <summary>Without seeing the body.</summary>
        PoVOnly,
        PoVWithBody,

        /// <summary>The body follows the learner's head and hands.</summary>
        Embodied,
    }

    /// <summary>Raised when the view was centred again, and when the learner sees out of somebody else.</summary>
    public event Action? OnRecenter;

    /// <summary>Raised after each move of the rig.</summary>
    public event Action? OnTransport;

    /// <summary>The head. What it lies below is turned and moved to centre the view.</summary>
    public required SceneObject EyeTarget { get; init; }

    public required SceneObject LeftHandTarget { get; init; }

    public required SceneObject RightHandTarget { get; init; }

    /// <summary>What the left hand of the learner's body follows.</summary>
    public required SceneObject LeftHandRigidbody { get; init; }

    public required SceneObject RightHandRigidbody { get; init; }

    /// <summary>Without a headset: metres from the root up to the eyes of whom the learner sees out of.</summary>
    public float EyeHeightOffset { get; init; } = 0.08f;

    public CameraController? CameraController { get; private set; }

    public Camera? Camera { get; private set; }

    /// <summary>Whose eyes the learner looks out of; null in a place of their own. Whoever gives the view back clears it.</summary>
    public Avatar? CurrentPoVAvatar
    {
        get => field.Exists() ? field : null;
        set;
    }

    /// <summary>A move is under way, and others are ignored.</summary>
    public bool Transporting { get; private set; }

    public Transform EyeTransform => EyeTarget.Transform;

    public Transform RootTransform => Transform;

    public Transform CameraTransform => Camera?.Transform ?? EyeTransform;

    private float EyeAboveRoot => EyeTransform.Position.Y - Transform.Position.Y;

    /// <summary>Where the eyes are of a learner without a body.</summary>
    public static Vector3 FindEyesIn(AvatarSeat seat) => seat.Transform.Position + (Vector3.UnitY * (seat.StandingSeat
        ? UserProfileManager.Instance?.UserProfile.StandingEyeHeight ?? new UserProfile().StandingEyeHeight
        : seat.SeatHeight + StandardHeightAboveSeat));

    /// <summary>Moves the learner, behind a fade unless it has to be instant.</summary>
    public void Transport(
        Vector3 position,
        Quaternion rotation,
        ReferencePoint reference = ReferencePoint.Ground,
        bool instant = false,
        bool recenterOnTransport = false)
    {
        if (Transporting || _lastTransport == World.Clock.Frame)
            return;
        (Transporting, _lastTransport) = (true, World.Clock.Frame);
        AudioController.Instance?.PlayUI(UISounds.Transport);
        if (instant || ScreenFade.Active is not { } fade)
        {
            Move();
            Transporting = false;
            return;
        }
        fade.FadeOut(FadeSeconds, () =>
        {
            Move();
            fade.FadeIn(FadeSeconds, () => Transporting = false);
        });

        void Move()
        {
            CameraController?.ResetToDefault();
            SetPositionRotation(position, rotation, reference);
            if (recenterOnTransport)
                PerformRecenter();
            OnTransport?.Invoke();
        }
    }

    /// <summary>Without fade, sound and events.</summary>
    public void SetPositionRotation(Vector3 position, Quaternion rotation, ReferencePoint reference)
    {
        if (reference == ReferencePoint.Eye)
            position.Y -= EyeAboveRoot;
        Transform.Place(position, rotation);
        LookFrom(null);
    }

    /// <summary>Puts the learner into a seat, at the height of whoever they see out of.</summary>
    public void SwitchToSeatPoV(AvatarSeat? seat)
    {
        if (seat.Exists())
        {
            float height = CurrentPoVAvatar?.EyeHeightWhenSitting ?? seat.SeatHeight + StandardHeightAboveSeat;
            Transform.Place(seat.Transform.Position + Vector3.UnitY * (height - EyeAboveRoot), seat.Transform.Rotation);
        }
        else
        {
            Log.Error("Rig", $"Tried to place {Object.Name} in none existent seat");
        }
        OnTransport?.Invoke();
    }

    /// <summary>Whoever the learner saw out of has their body for themselves again. The view stays where it is.</summary>
    public void LeaveAvatar()
    {
        if (CurrentPoVAvatar is { } body)
        {
            body.SetBodyForFirstPersonPoV(false, hideBody: false);
            body.StopPuppeting();
            body.SetToIdleAnimation();
        }
        CurrentPoVAvatar = null;
    }

    /// <summary>Puts the learner's eyes where those of somebody are.</summary>
    public void PlaceInHead(Avatar avatar)
    {
        float offset = AppSettings.Features.VR ? EyeAboveRoot : EyeHeightOffset;
        Transform.Place(avatar.AverageHeadPosition - Vector3.UnitY * offset, avatar.Transform.Rotation);
        LookFrom(avatar);
    }

    /// <summary>Lets the learner see out of somebody, who gives up whatever view they had before.</summary>
    public void SwitchToAvatarsPoV(Avatar avatar, PoVMode mode)
    {
        LeaveAvatar();
        CurrentPoVAvatar = avatar;
        if (!AppSettings.Features.VR)
            CameraController?.ResetToDefault();
        PlaceInHead(avatar);
        OnTransport?.Invoke();
        SetHeadMovementBoundsFromCurrentPosition(0.5f, 0.3f, 0.3f);
        avatar.SetBodyForFirstPersonPoV(true, mode == PoVMode.PoVOnly);
        if (mode == PoVMode.Embodied)
        {
            PlayerRigManager.Instance?.ShowDefaultHands(false);
            if (avatar.CurrentSeat is { } seat)
                avatar.PlaceInSeat(seat);
            if (AppSettings.Features.VR)
                Transform.Position = avatar.FindRestingEyes() - (Vector3.UnitY * EyeAboveRoot);
            avatar.StartPuppeting(this);
        }
        else
        {
            PlayerRigManager.Instance?.ShowDefaultHands(true);
        }
        LookFrom(avatar);
        OnRecenter?.Invoke();
    }

    /// <summary>
    /// The eyes of the rig are where a head turns, above the neck. Without a headset the camera goes from there to the eyes
    /// of a body, or stays where the content has put it.
    /// </summary>
    public void LookFrom(Avatar? avatar)
    {
        if (AppSettings.Features.VR || Camera is not { } camera)
            return;
        float ahead = 0;
        if (avatar?.Object.FindInChildren<Skeleton>() is { } skeleton)
            ahead = (skeleton["LeftEye"].BodyPosition.Z + skeleton["RightEye"].BodyPosition.Z) / 2;
        camera.Transform.LocalPosition = new Vector3(0, 0, ahead);
    }

    private static void TellPanels() => EventsManager.Broadcast(new LearnerPlacedEvent());

    protected override void OnCreate()
    {
        Camera = EyeTarget.FindInChildren<Camera>();
        CameraController = Object.FindInChildren<CameraController>();
        OnTransport += TellPanels;
        OnRecenter += TellPanels;
    }

    protected override void Update()
    {
        if (MVInput.Current?.GetDown(ButtonType.Joypad, HandType.Left) == true)
            Recenter(affectAudio: true);
    }
}
