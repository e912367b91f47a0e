using Mirevo.Controls;

namespace Mirevo.Avatars.Hands;

/// <summary>Lets a hand of the learner's body do what their own does on the controller. It needs a <see cref="HandAnimator"/>.</summary>
public sealed class VRHandSimple : Component
{
    /// <summary>How far a trigger, a grip or the thumbstick has to go to count.</summary>
    private const float TriggerThreshold = 0.05f;

    private HandAnimator _animator = null!;
    private int _point;
    private int _click;
    private int _hold;
    private int _thumb;
    private float _pointBlend;
    private float _clickBlend;
    private float _holdBlend;
    private float _thumbBlend;
    private bool _isHolding;
    private bool _forceDefault;

    public HandType Hand => _animator.Hand;

    /// <summary>The learner moves these fingers (true), or the clips do.</summary>
    public void ChangeState(bool state) => Enabled = state;

    public void ChangeHoldingState(bool state) => _isHolding = state;

    /// <summary>Holds the hand still, as for a device that lies in it.</summary>
    public void ChangeForceDefaultState(bool state) => _forceDefault = state;

    /// <summary>There is something to press.</summary>
    public bool ForcePointing() => !_forceDefault && UIInput.ShouldAnimateVRHandToPoint() && !_isHolding;

    protected override void OnCreate()
    {
        _animator = Object.Get<HandAnimator>();
        (_point, _click) = (_animator.GetLayerIndex("Point Layer"), _animator.GetLayerIndex("Click Layer"));
        (_hold, _thumb) = (_animator.GetLayerIndex("Hold Layer"), _animator.GetLayerIndex("Thumb Layer"));
    }

    protected override void OnEnable() => _animator.Enabled = true;

    protected override void OnDisable() => _animator.Enabled = false;

    protected override void Update()
    {
        if (MVInput.Current is not { } input)
            return;
        bool forcePointing = ForcePointing();
        float thumbMove = input.GetAxis(ButtonType.Joypad, Hand).X;
        bool isPointing = forcePointing || input.GetScalar(ButtonType.Grip, Hand) > TriggerThreshold;
        _pointBlend = forcePointing ? 1 : Blend(_pointBlend, isPointing);
        _clickBlend = Blend(_clickBlend, input.GetScalar(ButtonType.Trigger, Hand) > TriggerThreshold);
        _holdBlend = Blend(_holdBlend, _isHolding);
        _thumbBlend = Blend(_thumbBlend, MathF.Abs(thumbMove) > TriggerThreshold);
        _animator.SetFloat(HandAnimator.ThumbMove, thumbMove);
        _animator.SetLayerWeight(_thumb, _thumbBlend);
        _animator.SetLayerWeight(_hold, _holdBlend);
        _animator.SetLayerWeight(_point, _pointBlend);
        if (!forcePointing)
            _animator.SetLayerWeight(_click, _clickBlend);
    }

    private float Blend(float blend, bool isWanted) => HandBlend.Towards(blend, isWanted && !_forceDefault, World.Clock.Delta);
}
