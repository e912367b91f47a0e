using Mirevo.Engine.Physics;

namespace Mirevo.Controls;

/// <summary>Presses the button that it is on when a hand of the learner touches it.</summary>
internal sealed class TouchTarget : BoxComponent
{
    private const string HandTag = "Hand";

    /// <summary>Reference pixels.</summary>
    private const float Depth = 10;

    /// <summary>Seconds in which a button that just appeared cannot be touched.</summary>
    private const float TimeBeforeActive = 0.3f;

    /// <summary>
    /// Metres by which a hand draws back before it can press again. Otherwise a finger that trembles on a key, or comes back
    /// through it, would type twice.
    /// </summary>
    private const float RequiredWithdrawal = 0.012f;

    private readonly List<Collider> _hands = [];
    private BoxCollider _collider = null!;
    private MVButton _button = null!;
    private Collider? _touching;
    private Collider? _pressing;
    private float _pressDepth;
    private double _enabledTime;

    protected override void OnCreate()
    {
        _button = Object.Get<MVButton>();
        _collider = Object.Add(new BoxCollider { IsTrigger = true });
    }

    protected override void OnEnable()
    {
        (_enabledTime, _pressing) = (World.Clock.UnscaledTime, null);
        _hands.Clear();
        _hands.AddRange(World.Scenes.FindTagged(HandTag).Select(static hand => hand.Find<Collider>()).OfType<Collider>());
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == HandTag)
            Press(other);
    }

    protected override void LateUpdate()
    {
        FollowButton();
        if (!_pressing.Exists() || _pressDepth - DepthOf(_pressing) >= RequiredWithdrawal)
            _pressing = null;
        if (AppSettings.HardPaused)
            LookForHands();
    }

    private static HandType HandOf(Collider collider) =>
        collider.Object.Parent?.Name.Contains("_l", StringComparison.OrdinalIgnoreCase) == true
            ? HandType.Left
            : HandType.Right;

    /// <summary>On a bent panel, a button can be touched where one sees it.</summary>
    private void FollowButton()
    {
        var (size, centre, turn) = (new Vector3(Box.Size, Depth), new Vector3((new Vector2(0.5f) - Box.Pivot) * Box.Size, 0), Quaternion.Identity);
        if (Box.Canvas is { Bend: not 0 } canvas)
        {
            var (position, rotation) = canvas.FindPlace(Box.Size / 2 - Box.FromCanvas(Vector2.Zero));
            (centre, turn) = (Transform.ToLocalPoint(position), Quaternion.Conjugate(Transform.Rotation) * rotation);
        }
        if (_collider.Size != size)
            _collider.Size = size;
        if (Vector3.DistanceSquared(_collider.Centre, centre) > 0.01f)
            (_collider.Centre, _collider.Turn) = (centre, turn);
    }

    /// <summary>Metres behind the button's face.</summary>
    private float DepthOf(Collider hand) =>
        Vector3.Dot(hand.Bounds.Centre - _collider.Position, Vector3.Transform(Vector3.UnitZ, _collider.Rotation));

    /// <summary>Physics stands still in a hard pause and tells of no touch.</summary>
    private void LookForHands()
    {
        var before = _touching;
        _touching = _hands.Find(hand => hand.Exists() && hand.Bounds.Touches(_collider.Bounds));
        if (_touching is not null && before is null)
            Press(_touching);
    }

    private void Press(Collider hand)
    {
        bool isNew = World.Clock.UnscaledTime < _enabledTime + TimeBeforeActive;
        if (isNew || _pressing is not null || UIInput.LockUIPresses || UIInput.IsCoolingDown || !_button.Enabled || !_button.Available())
            return;
        (_pressing, _pressDepth) = (hand, DepthOf(hand));
        MVInput.Current?.Haptic(HapticType.Confirm, HandOf(hand));
        _button.Clicked(forceAlways: true);
    }
}
