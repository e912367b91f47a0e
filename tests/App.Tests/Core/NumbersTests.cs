/*
 * Checks the numeric helpers for angles, lines, curves and samples with values that can be worked
 * out by hand. The alias keeps Mirevo's Math apart from System.Math.
 */
using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.App.Tests.Core;

public sealed class NumbersTests
{
    /// <summary>
    /// Results lie from 0 up to but not including 360. Adding 360 to -1e-9f rounds to 360 in a
    /// float, which must still give 0.
    /// </summary>
    [Theory]
    [InlineData(-90, 270)]
    [InlineData(720, 0)]
    [InlineData(359.5f, 359.5f)]
    [InlineData(-1e-9f, 0)]
    public void AnglesGoOnceRound(float angle, float expected) => Assert.Equal(expected, Numbers.Angle360(angle));

    /// <summary>
    /// 350 and 10 are 20 apart across zero, and a difference equal to the threshold counts as near.
    /// </summary>
    [Theory]
    [InlineData(350, 10, 20, true)]
    [InlineData(0, 181, 179, true)]
    [InlineData(0, 90, 89, false)]
    public void AnglesAreComparedTheShorterWayRound(float source, float other, float threshold, bool isNear) =>
        Assert.Equal(isNear, Numbers.IsAngleNearAngle(source, other, threshold));

    [Fact]
    public void ALineIsAsFarAsItsNearestPoint()
    {
        Assert.Equal(5, Numbers.RayDistanceToPoint(Vector3.Zero, Vector3.UnitX, new Vector3(5, 3, 4)));
        // The point lies behind the start, yet is 5 away as well: the line runs both ways.
        Assert.Equal(5, Numbers.RayDistanceToPoint((Vector3.Zero, Vector3.UnitX), new Vector3(-5, 3, 4)));
    }

    [Fact]
    public void ACurveBeginsAndEndsWithItsPoints()
    {
        Vector3[] points = [Vector3.Zero, Vector3.UnitY, Vector3.UnitX];
        var curve = Numbers.GetSmoothCurve(points, 2);
        Assert.Equal((6, points[0], points[2]), (curve.Length, curve[0], curve[^1]));
        // The factor is at least 1, so 0.3 keeps 3 points; 3.5 counts as 4 and gives 12.
        Assert.Equal(3, Numbers.GetSmoothCurve(points, 0.3f).Length);
        Assert.Equal(4 * 3, Numbers.GetSmoothCurve(points, 3.5f).Length);
    }

    [Theory]
    [InlineData(new float[] { 0, 10 }, new[] { 0, 2.5f, 5, 7.5f, 10 })]
    [InlineData(new float[] { 0, 10 }, new float[] { 0, 10 })]
    [InlineData(new float[] { 3 }, new float[] { 3, 3, 3 })]
    public void SamplesAreStretched(float[] source, float[] expected)
    {
        float[] stretched = new float[expected.Length];
        Numbers.Resample(source, stretched);
        Assert.Equal(expected, stretched);
    }

    [Fact]
    public void SamplesAreSummedUp()
    {
        // The squared differences add up to 32; divided by all 8 samples that is 4, whose root is
        // 2.
        Numbers.CalculateStandardDeviation([2, 4, 4, 4, 5, 5, 7, 9], out float average, out float deviation);
        Assert.Equal((5, 2), (average, deviation));
        Assert.Equal((512, 1024, 0), (Numbers.HighestPowerof2(1000), Numbers.HighestPowerof2(1024), Numbers.HighestPowerof2(0)));
        Assert.Equal(0, Numbers.Max([-3, -1]));
        Assert.Equal(5, Numbers.RootMeanSquare([5, -5, 5]));
    }
}
