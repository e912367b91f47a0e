using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Sessions;

namespace Mirevo.Avatars.Faces;

/// <content>The eyes meet what the head turns to, and glance away now and then: nobody stares.</content>
public sealed partial class EyesAndHead
{
    /// <summary>Seconds of a look away, at a stare intensity of 0.</summary>
    private static readonly Vector2 _lookAwayTimes = new(0.5f, 3);

    /// <summary>Seconds of eye contact.</summary>
    private static readonly Vector2 _eyeContactTimes = new(3.5f, 5);

    /// <summary>Degrees up and down, and to the sides.</summary>
    private static readonly Vector2 _lookAwayAmount = new(2, 10);

    private readonly Quaternion[] _aims = new Quaternion[2];
    private readonly Quaternion[] _turned = [Quaternion.Identity, Quaternion.Identity];
    private Bone[] _eyes = [];
    private Quaternion _lookAway = Quaternion.Identity;
    private bool _isLed;
    private double _nextEyeContactUpdate;

    /// <summary>Degrees that the eyes turn from straight ahead; for what is farther aside they rest.</summary>
    public float MaxEyeAngle { get; set; } = 20;

    /// <summary>From 0 to 1; the higher, the shorter the looks away.</summary>
    public float StareIntensity { get; set; } = 0.3f;

    public bool UpdateEyes { get; set; } = true;

    /// <summary>False during a look away.</summary>
    public bool EyeContact { get; private set; } = true;

    /// <summary>Both eyes can turn to the target.</summary>
    public bool InRange { get; private set; }

    /// <summary>Takes what the unit wants for everybody, or for this character.</summary>
    public void UpdateStareIntensity()
    {
        if (ScenarioManager.Instance?.CurrentScenario is not { } unit)
            return;
        StareIntensity = unit.StareIntensity ?? StareIntensity;
        if (unit.CharactersStareIntensity.TryGetValue(Object.Name, out float own))
            StareIntensity = own;
    }

    /// <summary>Looks at something, or at nothing, with eye contact to begin with.</summary>
    public void BeginLook(Transform? target)
    {
        LookAtTarget = target;
        SetEyeContact(true, 3);
    }

    /// <summary>For whoever leads the head, in each late update: the eyes go on looking where they did.</summary>
    public void LeadHead(Quaternion rotation)
    {
        _head.Rotation = rotation;
        TurnEyes(follow: true);
        _isLed = true;
    }

    private void TurnEyes()
    {
        TurnEyes(follow: !_isLed); // The head is not yet where it will be led.
        _isLed = false;
    }

    private void TurnEyes(bool follow)
    {
        if (!UpdateEyes)
            return;
        var head = _head.Rotation;
        if (follow && !AppSettings.SoftPaused)
            FollowTarget(head);
        for (int i = 0; i < _eyes.Length; i++)
            _eyes[i].LocalRotation = Quaternion.Normalize(Quaternion.Conjugate(head) * _turned[i]);
    }

    private void FollowTarget(Quaternion head)
    {
        if (World.Clock.Time > _nextEyeContactUpdate)
            SwitchEyeContact();
        InRange = LookAtTarget is not null && Aim(LookAtTarget.Position, head);
        for (int i = 0; i < _eyes.Length; i++)
        {
            var wanted = head * (InRange ? _aims[i] : Quaternion.Identity) * _lookAway;
            _turned[i] = Quaternion.Slerp(_turned[i], wanted, 0.5f);
        }
    }

    /// <returns>False if one of the eyes would have to turn too far.</returns>
    private bool Aim(Vector3 target, Quaternion head)
    {
        bool inRange = true;
        for (int i = 0; i < _eyes.Length; i++)
        {
            var way = Vector3.Transform(target - _eyes[i].Position, Quaternion.Conjugate(head));
            _aims[i] = Angles.Look(way, Vector3.UnitY);
            inRange &= way.Z > way.Length() * MathF.Cos(MaxEyeAngle * Angles.ToRadians);
        }
        return inRange;
    }

    private void SwitchEyeContact()
    {
        if (EyeContact)
            SetEyeContact(false, Random.Shared.Between(_lookAwayTimes.X, _lookAwayTimes.Y) * (1 - StareIntensity));
        else
            SetEyeContact(true, Random.Shared.Between(_eyeContactTimes.X, _eyeContactTimes.Y));
    }

    private void SetEyeContact(bool state, float seconds)
    {
        EyeContact = state;
        _nextEyeContactUpdate = World.Clock.Time + seconds;
        _lookAway = state
            ? Quaternion.Identity
            : Angles.FromEuler(Random.Shared.Between(-_lookAwayAmount.X, _lookAwayAmount.X), Random.Shared.Between(-_lookAwayAmount.Y, _lookAwayAmount.Y), 0);
    }
}
