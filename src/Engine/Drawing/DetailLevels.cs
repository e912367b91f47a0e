using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Drawing;

/// <summary>One version of a thing.</summary>
/// <param name="MinHeight">Shown from this height on, as a part of the screen's.</param>
public sealed record DetailLevel(float MinHeight, IReadOnlyList<MeshRenderer> Renderers);

/// <summary>Shows the version of a thing that fits its size on the screen.</summary>
/// <param name="height">Metres from top to bottom of the thing.</param>
/// <param name="levels">Finest first. What is smaller than all of them is not drawn.</param>
public sealed class DetailLevels(float height, params IReadOnlyList<DetailLevel> levels) : Component
{
    public IReadOnlyList<DetailLevel> Levels { get; } = levels;

    /// <summary>Shows this one at any distance; null lets the size decide.</summary>
    public int? Forced { get; set; }

    /// <summary>Index of the version that shows now; the number of levels if none does.</summary>
    public int Current { get; private set; } = -1;

    /// <summary>2 keeps the finer versions twice as far away, for all things of a world.</summary>
    public static float GetBias(World world) => DrawingSet.Of(world).DetailBias;

    public static void SetBias(World world, float bias) => DrawingSet.Of(world).DetailBias = bias;

    protected override void LateUpdate()
    {
        int level = Forced ?? LevelAt(HeightOnScreen());
        if (level == Current)
            return;
        Current = level;
        for (int i = 0; i < Levels.Count; i++)
        {
            foreach (var renderer in Levels[i].Renderers)
                renderer.Enabled = i == level;
        }
    }

    private int LevelAt(float size)
    {
        int level = 0;
        while (level < Levels.Count && size < Levels[level].MinHeight)
            level++;
        return level;
    }

    private float HeightOnScreen()
    {
        if (Camera.Main is not { } camera)
            return float.MaxValue;
        float distance = Vector3.Distance(camera.Transform.Position, Transform.Position);
        float seen = 2 * distance * MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        return GetBias(World) * height * Transform.Scale.Y / seen;
    }
}
