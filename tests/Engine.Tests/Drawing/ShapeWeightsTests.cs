/*
 * Checks how ShapeWeights finds blend shapes by name and stores their weights, on a mesh with
 * three named shapes and no geometry.
 */
using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Tests.Drawing;

public sealed class ShapeWeightsTests : IDisposable
{
    private readonly TestWorld _test = new();
    /// <summary>
    /// The order matters: the tests expect these shapes at the indices 0, 1 and 2.
    /// </summary>
    private readonly ShapeWeights _face = new(FaceWith("Base_Eye_Blink_L", "Base_Eye_Blink_R", "jawOpen"));

    public void Dispose() => _test.Dispose();

    [Fact]
    public void ShapesAreFoundByNameEndingOrPart()
    {
        Assert.Equal(2, _face.IndexOf("jawOpen"));
        Assert.Equal(-1, _face.IndexOf("Blink_R"));
        Assert.Equal(1, _face.IndexEndingWith("Blink_R"));
        // Both eye shapes contain this text, so 0 shows that the first match wins.
        Assert.Equal(0, _face.IndexContaining("Eye_Blink"));
    }

    [Fact]
    public void AMissingShapeIsSkippedAndLoggedOnce()
    {
        _face.Set("jawOpen", 140);
        _face.Set("beard", 50);
        // Assert.Single below fails if this second miss is logged too.
        _face.Set("beard", 60);

        Assert.Equal((0, 100), (_face[0], _face[2]));
        Assert.Equal("[Drawing] Mesh \"Face\" has no blend shape \"beard\"", Assert.Single(_test.Lines).ToString());
    }

    private static Mesh FaceWith(params string[] shapes) => new()
    {
        Name = "Face",
        Positions = [],
        Normals = [],
        TextureCoordinates = [],
        Indices = [],
        Parts = [],
        Shapes = [.. shapes.Select(static name => new BlendShape(name, [], []))],
    };
}
