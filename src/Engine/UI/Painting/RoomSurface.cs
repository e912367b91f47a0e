using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;
using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>Shows the sheets of a canvas in the room, one renderer each, at the place of the canvas.</summary>
internal sealed class RoomSurface(Canvas canvas)
{
    /// <summary>Sheets that one canvas may have before they mix with those of the next higher one.</summary>
    private const int MostSheets = 32;

    /// <summary>Degrees of a bent canvas that one straight piece of its surface covers.</summary>
    private const float DegreesOfPiece = 4;

    private readonly List<(MeshRenderer Renderer, SKRect Place, CanvasShape Shape)> _shown = [];

    public void Show()
    {
        int count = 0;
        foreach (var sheet in canvas.Sheets)
        {
            if (canvas.Shows(sheet))
                Show(sheet, count++);
        }
        for (int i = count; i < _shown.Count; i++)
            _shown[i].Renderer.Enabled = false;
    }

    public void Hide()
    {
        foreach (var (renderer, _, _) in _shown)
        {
            renderer.Mesh?.Dispose();
            renderer.Destroy();
        }
        _shown.Clear();
    }

    private void Show(Sheet sheet, int number)
    {
        if (number == _shown.Count)
            _shown.Add((canvas.Object.Add(MakeRenderer(number)), SKRect.Empty, default));
        var (renderer, place, shape) = _shown[number];
        renderer.Enabled = true;
        renderer.Materials[0].Texture = sheet.Texture;
        renderer.Materials[0].Colour = sheet.Colour;
        renderer.Materials[0].AlwaysOnTop = canvas.IsOnTop;
        if (place == sheet.Place && shape == canvas.Shape)
            return;
        renderer.Mesh?.Dispose();
        renderer.Mesh = MakeMesh(sheet.Place, canvas.Shape);
        _shown[number] = (renderer, sheet.Place, canvas.Shape);
    }

    private MeshRenderer MakeRenderer(int number) => new()
    {
        CastsShadow = false,
        Materials =
        [
            new Material(Shader.Unlit)
            {
                Blending = Blending.Transparent,
                // After all that is solid, and one over the other.
                Order = 1 + canvas.Order * MostSheets + number,
            },
        ],
    };

    /// <summary>A row of upright pieces, one for a flat canvas.</summary>
    /// <param name="place">In pixels of the canvas.</param>
    private Mesh MakeMesh(SKRect place, CanvasShape shape)
    {
        int pieces = 1 + (int)(MathF.Abs(shape.Bend) * place.Width / (canvas.Density * shape.Width) / DegreesOfPiece);
        var positions = new Vector3[2 * (pieces + 1)];
        var normals = new Vector3[positions.Length];
        var coordinates = new Vector2[positions.Length];
        int[] indices = new int[6 * pieces];
        for (int i = 0; i <= pieces; i++)
        {
            float share = i / (float)pieces;
            for (int row = 0; row < 2; row++)
            {
                var point = new Vector2(place.Left + share * place.Width, row == 0 ? place.Top : place.Bottom) / canvas.Density;
                (positions[2 * i + row], float turn) = shape.PlaceOf(point);
                normals[2 * i + row] = Vector3.Transform(-Vector3.UnitZ, Angles.FromEuler(0, turn, 0));
                coordinates[2 * i + row] = new Vector2(share, row);
            }
            if (i < pieces)
                new[] { 2 * i, 2 * i + 2, 2 * i + 3, 2 * i, 2 * i + 3, 2 * i + 1 }.CopyTo(indices, 6 * i);
        }
        return new Mesh
        {
            Name = "Panel",
            Positions = positions,
            Normals = normals,
            TextureCoordinates = coordinates,
            Indices = indices,
            Parts = [new MeshPart(0, indices.Length)],
        };
    }
}
