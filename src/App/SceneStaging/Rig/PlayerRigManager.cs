using System.Collections;
using Mirevo.Avatars;
using Mirevo.Avatars.Hands;
using Mirevo.Controls;
using Mirevo.Engine.Physics;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Rig;

/// <summary>Owns the learner's rig, and watches whether a headset is worn.</summary>
public sealed class PlayerRigManager : Singleton<PlayerRigManager>
{
    private bool _wasPresent;

    public enum InteractionTypes
    {
        VR,
        Touch,
        Pointer,
    }

    public enum Hand
    {
        Left,
        Right,
    }

    /// <summary>Somebody put the headset on (true) or took it off.</summary>
    public event Action<bool>? OnUserPresenceChange;

    public PlayerRig ActiveRig { get; private set; } = null!;

    /// <summary>With a headset, the view goes dark for who walks away.</summary>
    public bool AllowBounds { get; set; } = true;

    /// <summary>The view is centred for who puts the headset on.</summary>
    public bool AutoRecenter { get; set; } = true;

    /// <summary>The hands of learners who have no body; only a headset shows them.</summary>
    public SceneObject? LeftHand { get; set; }

    public SceneObject? RightHand { get; set; }

    /// <summary>When the headset was last worn; the earliest time there is if it never was.</summary>
    public DateTime LastUserPresentTime { get; private set; }

    public TimeSpan TimeSinceLastUserPresence => World.Clock.LocalNow - LastUserPresentTime;

    public void ShowDefaultHands(bool state)
    {
        if (state && !AppSettings.Features.VR)
            return;
        RightHand?.ActiveSelf = state;
        LeftHand?.ActiveSelf = state;
        AvatarManager.RaiseEmbodimentChange(null, state);
    }

    public bool IsShowingDefaultHands() => LeftHand is { ActiveInTree: true } || RightHand is { ActiveInTree: true };

    /// <summary>Hands and body of the learner push things (true), or only touch them.</summary>
    public void HandsPhysics(bool state)
    {
        foreach (var part in new[] { LeftHand, RightHand, AvatarManager.Instance?.UserAvatar?.Object }.OfType<SceneObject>())
        {
            foreach (var collider in part.FindAllInChildren<Collider>(inactive: true))
                collider.IsTrigger = !state;
        }
    }

    /// <summary>Begins to measure how fast the hands move, or ends it.</summary>
    public void TrackHandMovement(bool track) => ForHands(hand =>
    {
        if (track)
            hand.StartTracking();
        else
            hand.StopTracking();
    });

    public void PauseHandMovement(bool pause) => ForHands(hand =>
    {
        if (pause)
            hand.PauseTracking();
        else
            hand.ResumeTracking();
    });

    public IEnumerator WaitForRecenter()
    {
        yield return Wait.Seconds(1);
        ActiveRig.Recenter(affectAudio: true);
    }

    protected override void OnCreate()
    {
        ActiveRig = RigTemplate.Instantiate(Object);
        if (AppSettings.Features.VR)
            (LeftHand, RightHand) = DefaultHands.Make(ActiveRig);
        MVLogger.Log("The learner's rig is there");
    }

    protected override void OnStart() => _wasPresent = MVInput.Current?.UserPresence() == true;

    protected override void Update()
    {
        bool isPresent = MVInput.Current?.UserPresence() == true;
        if (isPresent != _wasPresent)
        {
            OnUserPresenceChange?.Invoke(isPresent); // Listeners read how long nobody was there.
            if (isPresent && AutoRecenter)
                ActiveRig.Recenter(affectAudio: true);
        }
        if (isPresent)
            LastUserPresentTime = World.Clock.LocalNow;
        if (AllowBounds && AppSettings.Features.VR)
            ActiveRig.CheckBounds();
        _wasPresent = isPresent;
    }

    private void ForHands(Action<MovementCalculation> action)
    {
        if (!AppSettings.Features.VR)
            return;
        action(ActiveRig.LeftHandTarget.Get<MovementCalculation>());
        action(ActiveRig.RightHandTarget.Get<MovementCalculation>());
    }
}
