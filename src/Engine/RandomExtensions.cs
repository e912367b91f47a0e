namespace Mirevo.Engine;

public static class RandomExtensions
{
    /// <summary>Any number from the lower to the higher one.</summary>
    public static float Between(this Random random, float low, float high) => float.Lerp(low, high, random.NextSingle());
}
