namespace Mirevo.Avatars.Faces;

/// <summary>A face that is made of several shapes, such as a smile.</summary>
/// <param name="Key">Its name, such as that of an emotion.</param>
/// <param name="Weights">From 0 to 100, by the names of the shapes or a part of them.</param>
public sealed record BlendShapesSet(string Key, IReadOnlyDictionary<string, float> Weights)
{
    public float GetBlendShapeWeight(string key) => Weights.GetValueOrDefault(key);
}
