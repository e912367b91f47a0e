namespace Mirevo.LocalServices.Submissions;

/// <summary>What is best of a figure, and where below and above that it counts for nothing.</summary>
internal readonly record struct Scale(float Lowest, float BestFrom, float BestTo, float Highest)
{
    public const float Good = 0.45f;

    /// <returns>0 to 1.</returns>
    public float Rate(float value) => Math.Clamp(
        Math.Min((value - Lowest) / (BestFrom - Lowest), (Highest - value) / (Highest - BestTo)), 0, 1);

    /// <summary>Too "low" or too "high"; whatever counts as good is "best".</summary>
    public string SideOf(float value) => Rate(value) >= Good ? "best" : value < BestFrom ? "low" : "high";
}
