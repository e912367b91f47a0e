namespace Mirevo.Engine.UI;

/// <summary>Distances inwards from the four sides. Left is where reading starts: it is the right in Arabic.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float sides, float ends) : this(sides, ends, sides, ends)
    {
    }

    public float Width => Left + Right;

    public float Height => Top + Bottom;

    public static implicit operator Edges(float all) => new(all, all, all, all);
}
