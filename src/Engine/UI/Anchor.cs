namespace Mirevo.Engine.UI;

/// <summary>Edges, corners and middle of a box. Left is where reading starts.</summary>
public enum Anchor
{
    Centre,
    Top,
    Bottom,
    Left,
    Right,
    TopLeft,
    TopRight,
    BottomLeft,
    BottomRight,
}
