namespace Mirevo.Analysis.Visualisers;

/// <summary>How high or loud a voice was in one take, in the unit of its source.</summary>
public readonly record struct Stats(float Average, float Max, float Min, float Deviation, int NumSamples)
{
    /// <summary>Of a take that has not begun.</summary>
    public static Stats None { get; } = new(0, float.MinValue, float.MaxValue, 0, 0);
}
