using Mirevo.Engine.Scenes;
using SkiaSharp;

namespace Mirevo.Engine.UI;

/// <summary>Shows the boxes below it, on the screen or in the room.</summary>
public sealed class Canvas : Component
{
    internal void Repaint(Graphic graphic, SKRect? part)
    {
    }

    internal void MarkMoved()
    {
    }
}
