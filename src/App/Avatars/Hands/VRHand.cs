using Mirevo.Controls;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Physics;

namespace Mirevo.Avatars.Hands;

/// <summary>
/// A hand of who has no body. It closes around what it holds, and with a pulled trigger and nothing in it, it becomes solid
/// and pushes things. It needs a <see cref="HandAnimator"/>.
/// </summary>
public sealed class VRHand : Component
{
    /// <summary>How far the trigger has to go for that.</summary>
    private const float SolidTrigger = 0.9f;

    /// <summary>Solid hands grow into their size, or they would hit what they are in: from this share on, and as much a second.</summary>
    private const float SmallestScale = 0.01f;
    private const float ScalePerSecond = 1;

    private readonly List<MeshRenderer> _showAfterInputFocusAcquired = [];
    private HandAnimator _animator = null!;
    private List<Collider> _colliders = [];
    private int _point;
    private float _pointBlend;
    private float _collisionScale = 1;
    private bool _isCollisionEnabled = true;

    public HandType Hand => _animator.Hand;

    /// <summary>What the hand grabs with; null for one that can't.</summary>
    public VRGrabber? Grabber { get; init; }

    /// <summary>For things that do not tell how they are held.</summary>
    public HandPose? DefaultGrabPose { get; init; }

    /// <summary>Opens and closes by itself, to be looked at.</summary>
    public bool TestingLoop { get; init; }

    /// <summary>While it is on, the hand pushes things.</summary>
    public void CollisionEnable(bool enabled)
    {
        if (enabled == _isCollisionEnabled)
            return;
        _isCollisionEnabled = enabled;
        _collisionScale = enabled ? SmallestScale : 1;
        foreach (var collider in _colliders)
        {
            collider.Transform.LocalScale = new Vector3(SmallestScale);
            collider.Enabled = enabled;
        }
    }

    protected override void OnCreate()
    {
        _animator = Object.Get<HandAnimator>();
        _point = _animator.GetLayerIndex("Point Layer");
    }

    protected override void OnStart()
    {
        _colliders = [.. Object.FindAllInChildren<Collider>(inactive: true).Where(static collider => !collider.IsTrigger)];
        CollisionEnable(false);
    }

    protected override void OnEnable() => _animator.Enabled = true;

    protected override void OnDisable() => _animator.Enabled = false;

    protected override void OnFocus(bool focused)
    {
        if (focused)
            ShowAgain();
        else if (Object.ActiveInTree)
            HideUntilFocus();
    }

    protected override void Update()
    {
        if (MVInput.Current is not { } input)
            return;
        _pointBlend = HandBlend.Towards(_pointBlend, !input.GetNear(ButtonType.Trigger, Hand), World.Clock.Delta);
        CollisionEnable(Grabber?.GrabbedObject is null && input.GetScalar(ButtonType.Trigger, Hand) >= SolidTrigger);
        Animate(input.GetScalar(ButtonType.Grip, Hand));
    }

    protected override void LateUpdate()
    {
        if (!_isCollisionEnabled || _collisionScale >= 1)
            return;
        _collisionScale = Math.Min(1, _collisionScale + (World.Clock.Delta * ScalePerSecond));
        foreach (var collider in _colliders)
            collider.Transform.LocalScale = new Vector3(_collisionScale);
    }

    private void Animate(float grip)
    {
        if (Hand == HandType.Right && UIInput.ShouldAnimateVRHandToPoint())
            Set(HandPoseId.Default, HandAnimator.ClosedFlex, pointing: 1);
        else if (TestingLoop)
            _animator.SetFloat(HandAnimator.Flex, (MathF.Cos((float)World.Clock.Time) * 0.5f) + 0.5f);
        else
            AnimateGrip(Math.Clamp(grip, 0, HandAnimator.ClosedFlex));
    }

    private void AnimateGrip(float flex)
    {
        if (Grabber?.GrabbedObject is not { } held)
            Set(DefaultGrabPose?.PoseId ?? HandPoseId.Default, flex, _pointBlend);
        else if ((held.Object.Find<HandPose>() ?? DefaultGrabPose) is { } pose)
            Set(pose.PoseId, flex, pose.AllowPointing ? _pointBlend : 0);
        else
            Set(HandPoseId.Generic, flex, pointing: 0);
    }

    private void Set(HandPoseId pose, float flex, float pointing)
    {
        _animator.SetFloat(HandAnimator.Pose, (float)pose);
        _animator.SetFloat(HandAnimator.Flex, flex);
        _animator.SetLayerWeight(_point, pointing);
    }

    private void HideUntilFocus()
    {
        _showAfterInputFocusAcquired.Clear();
        foreach (var mesh in Object.FindAllInChildren<MeshRenderer>().Where(static mesh => mesh.Enabled))
        {
            mesh.Enabled = false;
            _showAfterInputFocusAcquired.Add(mesh);
        }
        CollisionEnable(false);
    }

    private void ShowAgain()
    {
        foreach (var mesh in _showAfterInputFocusAcquired.Where(static mesh => mesh.Exists()))
            mesh.Enabled = true;
        _showAfterInputFocusAcquired.Clear();
    }
}
