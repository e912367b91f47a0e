using Mirevo.Engine;
using Mirevo.Engine.Drawing;

namespace Mirevo.Avatars.Faces;

/// <summary>Shows the sets of a group on a face. Where several use the same shape, the strongest counts.</summary>
public sealed class BlendShapeController
{
    private readonly ShapeWeights _face;
    private readonly float[] _weights;
    private readonly float[] _mix;
    private readonly int[] _shapes;
    private readonly float[][] _setWeights;

    public BlendShapeController(SkinnedMeshRenderer renderer, BlendShapesSetGroup group)
    {
        _face = renderer.Shapes;
        _weights = new float[group.Sets.Count];
        _mix = new float[group.UsedBlendShapeKeys.Count];
        _shapes = [.. group.UsedBlendShapeKeys.Select(_face.IndexContaining)];
        _setWeights = [.. group.Sets.Select(set => group.UsedBlendShapeKeys.Select(set.GetBlendShapeWeight).ToArray())];
        for (int i = 0; i < _shapes.Length; i++)
        {
            if (_shapes[i] < 0)
                Log.Warning("Avatars", $"{renderer.Object.Name} does not have a BlendShape ending with {group.UsedBlendShapeKeys[i]} ({i})");
        }
    }

    /// <summary>How much of a set shows after the next <see cref="Evaluate"/>, 0 to 100.</summary>
    public float GetWeight(int set) => _weights[set];

    public void SetWeight(int set, float weight) => _weights[set] = weight;

    /// <summary>Mixes the sets by their weights.</summary>
    public void Evaluate()
    {
        Array.Clear(_mix);
        for (int set = 0; set < _weights.Length; set++)
        {
            for (int i = 0; i < _mix.Length && _weights[set] > 0; i++)
                _mix[i] = Math.Max(_mix[i], _setWeights[set][i] * _weights[set] * 0.01f);
        }
        for (int i = 0; i < _mix.Length; i++)
        {
            if (_shapes[i] >= 0)
                _face[_shapes[i]] = _mix[i];
        }
    }

    /// <summary>Lets the face go over to one set alone.</summary>
    /// <param name="set">-1, where there is none, changes nothing.</param>
    public void TweenTo(int set, float seconds)
    {
        for (int i = 0; i < _shapes.Length && set >= 0; i++)
        {
            if (_shapes[i] >= 0)
                _face.Move(_shapes[i], _setWeights[set][i], seconds);
        }
    }

    public bool Drives(int shape) => Array.IndexOf(_shapes, shape) >= 0;
}
