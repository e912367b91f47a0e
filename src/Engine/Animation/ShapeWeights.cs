namespace Mirevo.Engine.Animation;

/// <summary>How far each blend shape of a mesh shows, from 0 to 100.</summary>
public sealed class ShapeWeights(string mesh, IReadOnlyList<string> names)
{
    private readonly float[] _weights = new float[names.Count];
    private readonly HashSet<string> _missing = [];

    public IReadOnlyList<string> Names { get; } = names;

    public int Count => _weights.Length;

    public ReadOnlySpan<float> Values => _weights;

    /// <summary>Counts the changes.</summary>
    public int Version { get; private set; }

    public float this[int shape]
    {
        get => _weights[shape];
        set
        {
            float weight = Math.Clamp(value, 0, 100);
            if (_weights[shape] == weight)
                return;
            _weights[shape] = weight;
            Version++;
        }
    }

    /// <summary>The first shape with exactly this name, or -1. So too below, for names that end with or hold a text.</summary>
    public int IndexOf(string name) => Find(name, static (shape, name) => shape == name);

    public int IndexEndingWith(string end) => Find(end, static (shape, end) => shape.EndsWith(end, StringComparison.Ordinal));

    public int IndexContaining(string part) => Find(part, static (shape, part) => shape.Contains(part));

    /// <summary>Sets a shape by its exact name. One that the mesh lacks is skipped, and logged once.</summary>
    public void Set(string name, float weight)
    {
        int shape = IndexOf(name);
        if (shape >= 0)
            this[shape] = weight;
        else if (_missing.Add(name))
            Log.Warning("Animation", $"Mesh \"{mesh}\" has no blend shape \"{name}\"");
    }

    private int Find(string text, Func<string, string, bool> matches)
    {
        for (int i = 0; i < Names.Count; i++)
        {
            if (matches(Names[i], text))
                return i;
        }
        return -1;
    }
}
