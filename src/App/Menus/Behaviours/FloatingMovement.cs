namespace Mirevo.Menus.Behaviours;

/// <summary>Lets its object bob, as if it hung in the air.</summary>
public sealed class FloatingMovement : Component
{
    public float Speed { get; init; } = 1;

    /// <summary>Metres in a frame at most.</summary>
    public float Amplitude { get; init; } = 0.00002f;

    protected override void Update() =>
        Transform.Position += Vector3.UnitY * (Amplitude * (float)Math.Sin(World.Clock.Time * Speed));
}
