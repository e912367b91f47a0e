using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>How a graphic lay on a sheet when the canvas was arranged last.</summary>
/// <param name="Matrix">From the graphic's upper left corner to the sheet, y down.</param>
/// <param name="Bounds">All that it paints, on the sheet.</param>
/// <param name="Order">Its number on the sheet, from the lowest up.</param>
/// <param name="Walk">Number of the arranging that found it.</param>
internal readonly record struct Placement(
    Sheet? Sheet, Matrix3x2 Matrix, Vector2 Size, Clip Clip, SKRect Bounds, int Order, long Walk)
{
    /// <summary>Paints the same pixels as the other one, though perhaps elsewhere.</summary>
    public bool LooksLike(in Placement other) => Size == other.Size && Clip == other.Clip
        && Matrix.M11 == other.Matrix.M11 && Matrix.M12 == other.Matrix.M12
        && Matrix.M21 == other.Matrix.M21 && Matrix.M22 == other.Matrix.M22;
}
