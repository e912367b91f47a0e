namespace Mirevo.Core.Numbers;

/// <summary>Sums that scenes, sounds and measurements share. Angles are in degrees.</summary>
public static class Math
{
    /// <summary>Each component by itself.</summary>
    public static Vector3 Multiply(Vector3 a, Vector3 b) => a * b;

    public static Vector3 FlattenX(Vector3 v) => v with { X = 0 };

    public static Vector3 FlattenY(Vector3 v) => v with { Y = 0 };

    public static Vector3 FlattenZ(Vector3 v) => v with { Z = 0 };

    public static Vector3 CopyX(Vector3 v, Vector3 from) => v with { X = from.X };

    public static Vector3 CopyY(Vector3 v, Vector3 from) => v with { Y = from.Y };

    public static Vector3 CopyZ(Vector3 v, Vector3 from) => v with { Z = from.Z };

    /// <summary>The same direction, from 0 to less than 360.</summary>
    public static float Angle360(float angle)
    {
        angle %= 360;
        return angle < 0 ? (angle + 360) % 360 : angle;
    }

    public static float OffsetAngle(float angle, float offset) => Angle360(angle + offset);

    /// <summary>The shorter way round.</summary>
    public static float AbsAngle(float angle) => angle > 180 ? 360 - angle : angle;

    public static bool IsAngleNearAngle(float sourceAngle, float checkAngle, float errorThreshold) =>
        AbsAngle(Angle360(checkAngle - sourceAngle)) <= errorThreshold;

    /// <summary>From a line, which also goes on behind its origin.</summary>
    /// <param name="rayDirection">One metre long.</param>
    public static float RayDistanceToPoint(Vector3 rayOrigin, Vector3 rayDirection, Vector3 point) =>
        Vector3.Cross(rayDirection, point - rayOrigin).Length();

    public static float RayDistanceToPoint((Vector3 Origin, Vector3 Direction) ray, Vector3 point) =>
        RayDistanceToPoint(ray.Origin, ray.Direction, point);

    /// <summary>A curve that begins and ends with the points and is drawn towards those between.</summary>
    /// <param name="smoothness">How many points come of each.</param>
    public static Vector3[] GetSmoothCurve(IReadOnlyList<Vector3> arrayToCurve, float smoothness)
    {
        var curve = new Vector3[arrayToCurve.Count * (int)MathF.Round(MathF.Max(1, smoothness))];
        for (int i = 0; i < curve.Length; i++)
            curve[i] = PointOn(arrayToCurve, curve.Length == 1 ? 0 : i / (curve.Length - 1f));
        return curve;
    }

    /// <summary>The largest power of two up to n; 0 if there is none.</summary>
    public static int HighestPowerof2(int n) => n < 1 ? 0 : 1 << BitOperations.Log2((uint)n);

    public static float RootMeanSquare(ReadOnlySpan<float> samples)
    {
        float squares = 0;
        foreach (float sample in samples)
            squares += sample * sample;
        return MathF.Sqrt(squares / samples.Length);
    }

    /// <summary>Never below 0.</summary>
    public static float Max(ReadOnlySpan<float> samples)
    {
        float most = 0;
        foreach (float sample in samples)
            most = MathF.Max(most, sample);
        return most;
    }

    /// <summary>Fills the destination with the whole source, stretched or pressed.</summary>
    public static void Resample(ReadOnlySpan<float> source, Span<float> destination)
    {
        if (source.Length == 0 || destination.Length == 0)
            return;
        (destination[0], destination[^1]) = (source[0], source[^1]);
        for (int k = 1; k < destination.Length - 1; k++)
        {
            float position = (source.Length - 1) * k / (destination.Length - 1f);
            int before = (int)position;
            float next = source[System.Math.Min(before + 1, source.Length - 1)];
            destination[k] = source[before] + (position - before) * (next - source[before]);
        }
    }

    /// <summary>Both 0 without values.</summary>
    public static void CalculateStandardDeviation(IReadOnlyCollection<float>? inputValues, out float average, out float deviation)
    {
        (average, deviation) = (0, 0);
        if (inputValues is not { Count: > 0 })
            return;
        float mean = average = inputValues.Average();
        deviation = MathF.Sqrt(inputValues.Sum(value => (value - mean) * (value - mean)) / inputValues.Count);
    }

    private static Vector3 PointOn(IReadOnlyList<Vector3> controls, float share)
    {
        Vector3[] points = [.. controls];
        for (int count = points.Length - 1; count > 0; count--)
        {
            for (int i = 0; i < count; i++)
                points[i] = Vector3.Lerp(points[i], points[i + 1], share);
        }
        return points[0];
    }
}
