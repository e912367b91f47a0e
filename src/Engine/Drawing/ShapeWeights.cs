using Mirevo.Engine.Timing;

namespace Mirevo.Engine.Drawing;

/// <summary>How far each blend shape of a mesh shows, from 0 to 100.</summary>
public sealed class ShapeWeights(Mesh mesh)
{
    private readonly float[] _shares = new float[mesh.Shapes.Count];
    private readonly Tween<float>?[] _moves = new Tween<float>?[mesh.Shapes.Count];
    private readonly HashSet<string> _missing = [];

    public int Count => _shares.Length;

    internal Mesh Mesh => mesh;

    /// <summary>From 0 to 1, as meshes are posed with them.</summary>
    internal ReadOnlySpan<float> Shares => _shares;

    public float this[int shape]
    {
        get => _shares[shape] * 100;
        set => _shares[shape] = Math.Clamp(value / 100, 0, 1);
    }

    public string NameOf(int shape) => mesh.Shapes[shape].Name;

    /// <summary>The first shape with exactly this name, or -1. So too below, for names that end with or hold a text.</summary>
    public int IndexOf(string name) => Find(name, static (shape, name) => shape == name);

    /// <summary>The same; without such a shape, the first whose name ends so: some files put the mesh's name before it.</summary>
    public bool TryFind(string name, out int shape, bool allowSuffixMatch = true)
    {
        shape = string.IsNullOrWhiteSpace(name) ? -1 : IndexOf(name);
        if (shape < 0 && allowSuffixMatch && !string.IsNullOrWhiteSpace(name))
            shape = IndexEndingWith(name);
        return shape >= 0;
    }

    public int IndexEndingWith(string end) => Find(end, static (shape, end) => shape.EndsWith(end, StringComparison.Ordinal));

    public int IndexContaining(string part) => Find(part, static (shape, part) => shape.Contains(part));

    /// <summary>Sets a shape by its exact name. One that the mesh lacks is skipped, and logged once.</summary>
    public void Set(string name, float weight)
    {
        int shape = IndexOf(name);
        if (shape >= 0)
            this[shape] = weight;
        else if (_missing.Add(name))
            Log.Warning("Drawing", $"Mesh \"{mesh.Name}\" has no blend shape \"{name}\"");
    }

    /// <summary>The weight that a shape comes to rest at, or has already.</summary>
    public float GoalOf(int shape) => _moves[shape] is { IsDone: false } move ? move.Goal : this[shape];

    /// <summary>Lets a shape go to a weight within some seconds, instead of wherever it was going.</summary>
    public Tween<float> Move(int shape, float weight, float seconds)
    {
        _moves[shape]?.Kill();
        return _moves[shape] = Tween.Float(this[shape], Math.Clamp(weight, 0, 100), seconds, now => this[shape] = now);
    }

    private int Find(string text, Func<string, string, bool> matches)
    {
        for (int i = 0; i < Count; i++)
        {
            if (matches(NameOf(i), text))
                return i;
        }
        return -1;
    }
}
