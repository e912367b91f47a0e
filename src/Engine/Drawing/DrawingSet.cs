namespace Mirevo.Engine.Drawing;

/// <summary>What a world has to draw. It is there without a window too, so that code can always ask for cameras.</summary>
internal sealed class DrawingSet
{
    public List<Camera> Cameras { get; } = [];

    public List<MeshRenderer> Renderers { get; } = [];

    public List<Sun> Suns { get; } = [];

    public List<Occlusion> Occlusions { get; } = [];

    /// <summary>In pixels; a usual one until there is a window.</summary>
    public (int Width, int Height) ScreenSize { get; set; } = (1280, 720);

    /// <summary>Above 1, things keep their finer versions farther away.</summary>
    public float DetailBias { get; set; } = 1;

    public static DrawingSet Of(World world) =>
        world.Services.Find<DrawingSet>() ?? world.Services.Add(new DrawingSet());
}
