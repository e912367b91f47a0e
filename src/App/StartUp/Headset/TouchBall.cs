/*
 * Lets a ball appear in the air, bob and answer to hands. Appear notes where the parent stands,
 * and PhysicsStep then swings the parent around that place, while the ball's own body can be
 * pushed about. Contacts and triggers with a hand both go through Touched and then Push; a contact
 * with anything else only makes a sound. Whether touches count is one switch for the whole world.
 */
using Mirevo.Controls;
using Mirevo.Engine;
using Mirevo.Engine.Physics;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Sounds;

namespace Mirevo.StartUp.Headset;

/// <summary>
/// Something that floats in the air and can be touched. It needs a <see cref="RigidBody"/>, a collider and a
/// <see cref="Spring"/>; its parent is what bobs.
/// </summary>
public sealed class TouchBall : Component
{
    private const string HandTag = "Hand";

    /// <summary>Metres that it bobs up and down.</summary>
    private const float Bob = 0.01f;

    /// <summary>Metres a second from which on a knock can be heard.</summary>
    private const float LoudKnock = 0.1f;

    private Collider _collider = null!;
    private RigidBody _body = null!;
    private Vector3 _size;
    private Vector3 _origPos;
    private bool _soundThisFrame;
    private float _time;
    private float _speed = 4;

    /// <summary>Off between two touches that count.</summary>
    public static bool AllowTouches
    {
        get => Switch.Of(World.Current).AllowTouches;
        set => Switch.Of(World.Current).AllowTouches = value;
    }

    public Action? OnHandTouch { get; set; }

    /// <summary>The next touch is the last one: it falls, and is gone.</summary>
    public bool ActivateOnTouch { get; set; }

    /// <summary>Newtons with which a hand pushes it.</summary>
    public float Force { get; init; } = 30;

    /// <summary>
    /// True only after a counted touch with ActivateOnTouch on; it is set after OnHandTouch, so a
    /// handler still reads false.
    /// </summary>
    public bool HasBeenTouched { get; private set; }

    public void Appear()
    {
        _origPos = Object.Parent!.Transform.Position;
        // From 3 to 5 radians a second, so that balls do not bob in step; at 4, one swing takes
        // 2π/4, about 1.6 seconds.
        _speed = 3 + (2 * Random.Shared.NextSingle());
        Object.ActiveSelf = true;
        _size = Transform.LocalScale;
        Tween.Float(0, 1, 0.4f, share => Transform.LocalScale = _size * share).Ease(Ease.BackOut).For(this);
        _collider.Enabled = true;
        _body.Push(Vector3.UnitY * 0.4f);
        HasBeenTouched = false;
    }

    public void Touched()
    {
        if (!AllowTouches)
            return;
        OnHandTouch?.Invoke();
        // Read after the handler has run, which can therefore still make this very touch the last
        // one.
        if (!ActivateOnTouch)
            return;
        Tween.Float(1, 0, 0.4f, share => Transform.LocalScale = _size * share).Ease(Ease.BackIn).For(this).Then(Object.Destroy);
        _body.HasGravity = true;
        Object.Find<Spring>()?.Anchor = null;
        _collider.Enabled = false;
        HasBeenTouched = true;
    }

    protected override void OnCreate()
    {
        (_collider, _body) = (Object.Get<Collider>(), Object.Get<RigidBody>());
        _collider.Enabled = false;
    }

    protected override void PhysicsStep()
    {
        _soundThisFrame = false;
        // The zero vector stands for not yet shown; the parent is then left alone.
        if (_origPos != default)
            Object.Parent!.Transform.Position = _origPos + (Vector3.UnitY * (Bob * MathF.Cos(_time * _speed)));
        _time += World.Clock.FixedStep;
    }

    protected override void OnContact(Contact contact)
    {
        // A hand pushes the ball and feels it even while touches do not count, as Push does not
        // depend on Touched.
        if (contact.Other.Tag == HandTag)
        {
            Touched();
            Log.Info("TouchBall", $"Touched at {contact.Speed} m/s");
            Push(Vector3.UnitY, contact.Other);
        }
        else
        {
            Knock(contact.Speed);
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != HandTag)
            return;
        Touched();
        var away = Transform.Position - other.Transform.Position;
        // Normalising a vector of length zero would give NaN, so there is no push where the two
        // positions coincide.
        Push(away.Length() > 1e-5f ? Vector3.Normalize(away) : Vector3.Zero, other.Object.Parent ?? other.Object);
    }

    private void Push(Vector3 way, SceneObject hand)
    {
        _body.Push(way * Force);
        // "_l" in upper or lower case means left, as in "Hand_L"; other names count as right.
        bool isLeft = hand.Name.Contains("_l", StringComparison.OrdinalIgnoreCase);
        MVInput.Current?.Haptic(HapticType.Touch, isLeft ? HandType.Left : HandType.Right);
    }

    private void Knock(float speed)
    {
        // At most one sound between two physics steps. The volume follows the speed up to 1: 0.5
        // m/s gives 0.5, 3 m/s gives 1.
        if (!_soundThisFrame && speed > LoudKnock && AudioController.Instance?.Create("collision", Object) is { } knock)
            knock.Randomise(0, 0.2f).SetVolume(Math.Min(speed, 1)).Play();
        _soundThisFrame = true;
    }

    private sealed class Switch
    {
        /// <summary>
        /// Starts as false, so touches in a new world count only once somebody has turned them on.
        /// </summary>
        public bool AllowTouches { get; set; }

        public static Switch Of(World world) => world.Services.Find<Switch>() ?? world.Services.Add(new Switch());
    }
}
