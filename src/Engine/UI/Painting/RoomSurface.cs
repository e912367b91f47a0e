using Mirevo.Engine.Drawing;
using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>Shows the sheets of a canvas in the room, one renderer each, at the place of the canvas.</summary>
internal sealed class RoomSurface(Canvas canvas)
{
    /// <summary>Sheets that one canvas may have before they mix with those of the next higher one.</summary>
    private const int MostSheets = 32;

    private readonly List<(MeshRenderer Renderer, SKRect Place)> _shown = [];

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
        foreach (var (renderer, _) in _shown)
        {
            renderer.Mesh?.Dispose();
            renderer.Destroy();
        }
        _shown.Clear();
    }

    private void Show(Sheet sheet, int number)
    {
        if (number == _shown.Count)
            _shown.Add((canvas.Object.Add(MakeRenderer(number)), SKRect.Empty));
        var (renderer, place) = _shown[number];
        renderer.Enabled = true;
        renderer.Materials[0].Texture = sheet.Texture;
        renderer.Materials[0].Colour = sheet.Colour;
        if (place == sheet.Place)
            return;
        renderer.Mesh?.Dispose();
        renderer.Mesh = MakeMesh(sheet.Place);
        _shown[number] = (renderer, sheet.Place);
    }

    private MeshRenderer MakeRenderer(int number) => new()
    {
        CastsShadow = false,
        Materials =
        [
            new Material(Shader.Unlit)
            {
                Blending = Blending.Transparent,
                AlwaysOnTop = canvas.IsOnTop,
                // After all that is solid, and one over the other.
                Order = 1 + canvas.Order * MostSheets + number,
            },
        ],
    };

    /// <param name="place">In pixels of the canvas.</param>
    private Mesh MakeMesh(SKRect place)
    {
        var pivot = canvas.Box.PivotFromCorner;
        return MeshShapes.Quad(PointOf(place.Left, place.Top), PointOf(place.Right, place.Bottom));

        Vector2 PointOf(float x, float y) => new(x / canvas.Density - pivot.X, pivot.Y - y / canvas.Density);
    }
}
