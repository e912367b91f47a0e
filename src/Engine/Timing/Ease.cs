/*
 * Turns the share of time that has passed into the share of a change that is done, for tweens and
 * animation clips. Apply picks the curve: the In forms hold the formulas, except that bounce is
 * written as its Out form, and Out and InOut call Apply again with the In form, mirrored. Input is
 * not clamped, and the Back curves leave the range 0 to 1 on the way.
 */
namespace Mirevo.Engine.Timing;

/// <summary>How a change gathers and loses speed.</summary>
public enum Ease
{
    /// <summary>
    /// As the value zero this is the default: a Tween or Clip that sets no ease gets it, so another
    /// first member would change them.
    /// </summary>
    QuadraticOut,
    QuadraticIn,
    QuadraticInOut,
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuarticIn,
    QuarticOut,
    QuarticInOut,
    QuinticIn,
    QuinticOut,
    QuinticInOut,
    ExponentialIn,
    ExponentialOut,
    ExponentialInOut,
    BackIn,
    BackOut,
    BackInOut,
    BounceIn,
    BounceOut,
    BounceInOut,
}

public static class Easing
{
    /// <summary>The share of the change that is done after the share <paramref name="t"/> of its time.</summary>
    public static float Apply(this Ease ease, float t) => ease switch
    {
        Ease.Linear => t,
        Ease.QuadraticIn => Power(t, 2),
        Ease.QuadraticOut => Out(Ease.QuadraticIn, t),
        Ease.QuadraticInOut => InOut(Ease.QuadraticIn, t),
        Ease.SineIn => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.SineOut => Out(Ease.SineIn, t),
        Ease.SineInOut => InOut(Ease.SineIn, t),
        Ease.QuarticIn => Power(t, 4),
        Ease.QuarticOut => Out(Ease.QuarticIn, t),
        Ease.QuarticInOut => InOut(Ease.QuarticIn, t),
        Ease.QuinticIn => Power(t, 5),
        Ease.QuinticOut => Out(Ease.QuinticIn, t),
        Ease.QuinticInOut => InOut(Ease.QuinticIn, t),
        Ease.ExponentialIn => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        Ease.ExponentialOut => Out(Ease.ExponentialIn, t),
        Ease.ExponentialInOut => InOut(Ease.ExponentialIn, t),
        Ease.BackIn => t * t * (2.70158f * t - 1.70158f),
        Ease.BackOut => Out(Ease.BackIn, t),
        Ease.BackInOut => InOut(Ease.BackIn, t),
        Ease.BounceOut => Bounce(t),
        Ease.BounceIn => 1 - Bounce(1 - t),
        Ease.BounceInOut => InOut(Ease.BounceIn, t),
        _ => throw new ArgumentOutOfRangeException(nameof(ease), ease, null),
    };

    /// <summary>
    /// Runs the entry curve backwards from the end: QuadraticOut at 0.25 gives 1 - 0.75² = 0.4375.
    /// </summary>
    private static float Out(Ease entry, float t) => 1 - entry.Apply(1 - t);

    /// <summary>
    /// Both halves meet at 0.5, as entry curves end at 1.
    /// </summary>
    private static float InOut(Ease entry, float t) =>
        t < 0.5f ? entry.Apply(2 * t) / 2 : 1 - entry.Apply(2 - 2 * t) / 2;

    private static float Power(float t, int exponent)
    {
        float result = t;
        for (int i = 1; i < exponent; i++)
            result *= t;
        return result;
    }

    /// <summary>Four parabolas, each a quarter as high as the one before.</summary>
    private static float Bounce(float t)
    {
        // Stretches time so that the parabolas meet at 1, 2 and 2.5; t = 1 gives 0.984375 + 0.125²
        // = 1.
        float at = t * 2.75f;
        return at switch
        {
            < 1 => at * at,
            < 2 => 0.75f + (at - 1.5f) * (at - 1.5f),
            < 2.5f => 0.9375f + (at - 2.25f) * (at - 2.25f),
            _ => 0.984375f + (at - 2.625f) * (at - 2.625f),
        };
    }
}
