using Mirevo.Engine.Drawing;
using SkiaSharp;

namespace Mirevo.Engine.UI;

/// <summary>What the graphics card draws over a whole box without anybody painting: a colour, or a tinted texture.</summary>
public readonly record struct PlainFill(SKColor Colour, Texture? Texture = null);
