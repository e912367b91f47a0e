using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;

namespace Mirevo.Avatars.Seats;

/// <summary>What hands take from the light on a table: it fades as they leave.</summary>
internal sealed class HandsShadow(IReadOnlyCollection<Component> people) : Component
{
    /// <summary>Metres from a hand to the table at which its shadow is at its faintest.</summary>
    private const float Height = 0.3f;

    /// <summary>Metres from the table's edge until a hand is wholly above it.</summary>
    private const float Edge = 0.06f;

    private MeshRenderer _shadow = null!;
    private float _strength = -1;

    protected override void OnCreate() => _shadow = Object.Get<MeshRenderer>();

    protected override void LateUpdate()
    {
        float strength = 0;
        foreach (var person in people)
        {
            if (person is not Avatar { IsHidden: true } && person.Object.Find<Skeleton>() is { } body)
                strength = MathF.Max(strength, (StrengthOf(body["LeftMiddle1"]) + StrengthOf(body["RightMiddle1"])) / 2);
        }
        if (MathF.Abs(strength - _strength) < 0.01f)
            return;
        _strength = strength;
        _shadow.Enabled = strength > 0;
        _shadow.OwnMaterial().Colour = new Vector4(1, 1, 1, strength);
    }

    private float StrengthOf(Bone hand)
    {
        var place = Transform.ToLocalPoint(hand.Position);
        var table = _shadow.Mesh!.Bounds;
        float above = place.Y - table.Min.Y;
        return above < 0 ? 0 : Math.Clamp((place.Z - table.Min.Z) / Edge, 0, 1) * Math.Clamp(1.3f - (above / Height), 0, 1);
    }
}
