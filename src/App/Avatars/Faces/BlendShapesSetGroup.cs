using Mirevo.Core.Content;

namespace Mirevo.Avatars.Faces;

/// <summary>Faces that exclude or mix with each other: moods, or what mouths do for the sounds of speech.</summary>
public sealed record BlendShapesSetGroup
{
    public const string EmotionsFile = "people/emotions.json";

    /// <summary>Its sets bear the names of <see cref="Engine.LipSync.Viseme"/>s.</summary>
    public const string MouthsFile = "people/mouths.json";

    public BlendShapesSetGroup(params IReadOnlyList<BlendShapesSet> sets)
    {
        Sets = sets;
        UsedBlendShapeKeys = [.. sets.SelectMany(static set => set.Weights.Keys).Distinct()];
    }

    public IReadOnlyList<BlendShapesSet> Sets { get; }

    /// <summary>The shapes that any of the sets uses.</summary>
    public IReadOnlyList<string> UsedBlendShapeKeys { get; }

    /// <summary>Reads sets by their names, and in each the shares of its shapes, 0 to 1.</summary>
    public static BlendShapesSetGroup Load(string file) => new(
        [.. ContentFile.Read<Dictionary<string, Dictionary<string, float>>>(file).Select(static set => new BlendShapesSet(
            set.Key, set.Value.ToDictionary(static shape => shape.Key, static shape => 100 * shape.Value)))]);

    /// <returns>-1 if there is none.</returns>
    public int GetBlendShapeSetIndex(string key)
    {
        for (int i = 0; i < Sets.Count; i++)
        {
            if (Sets[i].Key == key)
                return i;
        }
        return -1;
    }
}
