using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>Keeps feet on the ground, and lets them step after a body that walks or turns.</summary>
internal sealed class Footing
{
    /// <summary>Metres, and degrees, that a foot may be off before it steps.</summary>
    private const float Slack = 0.16f;
    private const float TurnSlack = 35;

    /// <summary>Who was moved farther than this, in metres, did not walk.</summary>
    private const float Leap = 0.8f;

    private const float StepSeconds = 0.32f;
    private const float StepHeight = 0.05f;

    private readonly Foot[] _feet = [new(), new()];
    private bool _isPlaced;

    /// <summary>Degrees to the right of the body's front.</summary>
    public float Heading => _isPlaced
        ? _feet[0].Heading + Angles.Difference(_feet[0].Heading, _feet[1].Heading) / 2
        : 0;

    public void Reset() => _isPlaced = false;

    /// <param name="middle">Of the body, which the feet carry.</param>
    /// <param name="heading">Where the head looks, in degrees.</param>
    /// <param name="usual">The feet as the clips have them.</param>
    public (Placement Left, Placement Right) Follow(
        Vector3 middle, float heading, (Placement Left, Placement Right) usual, float seconds)
    {
        var between = (usual.Left.Position + usual.Right.Position) / 2;
        var turn = Angles.FromEuler(0, heading, 0);
        for (int i = 0; i < _feet.Length; i++)
        {
            var own = i == 0 ? usual.Left : usual.Right;
            var home = middle with { Y = 0 } + Vector3.Transform((own.Position - between) with { Y = 0 }, turn);
            if (!_isPlaced || Vector3.Distance(home, _feet[i].Place) > Leap)
                _feet[i].Put(home, heading);
            else if (!_feet[1 - i].Steps)
                _feet[i].StepTo(home, heading);
            _feet[i].Advance(seconds);
        }
        _isPlaced = true;
        return (_feet[0].On(usual.Left), _feet[1].On(usual.Right));
    }

    private sealed class Foot
    {
        private (Vector3 Place, float Heading) _from;
        private (Vector3 Place, float Heading) _to;
        private float _way = 1;

        public bool Steps => _way < 1;

        public Vector3 Place => Vector3.Lerp(_from.Place, _to.Place, Eased);

        public float Heading => _from.Heading + Angles.Difference(_from.Heading, _to.Heading) * Eased;

        private float Eased => _way * _way * (3 - 2 * _way);

        public void Put(Vector3 place, float heading) => (_from, _to, _way) = ((place, heading), (place, heading), 1);

        public void StepTo(Vector3 place, float heading)
        {
            if (Steps || (Vector3.Distance(place, Place) < Slack && MathF.Abs(Angles.Difference(Heading, heading)) < TurnSlack))
                return;
            (_from, _to, _way) = ((Place, Heading), (place, heading), 0);
        }

        public void Advance(float seconds) => _way = Math.Min(1, _way + seconds / StepSeconds);

        public Placement On(Placement usual)
        {
            float high = usual.Position.Y + 4 * _way * (1 - _way) * StepHeight;
            return new(Place with { Y = high }, Angles.FromEuler(0, Heading, 0) * usual.Rotation);
        }
    }
}
