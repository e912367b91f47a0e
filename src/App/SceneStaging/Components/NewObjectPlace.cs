namespace Mirevo.SceneStaging.Components;

/// <summary>Where an object is that a list of components makes.</summary>
public sealed record NewObjectPlace
{
    /// <summary>Metres from the object that it belongs to.</summary>
    public Vector3 Position { get; init; }

    /// <summary>Degrees, to where whoever looks at it looks.</summary>
    public float Turn { get; init; }

    /// <summary>Metres. With a width, it is a surface for what otherwise stands on panels.</summary>
    public float Width { get; init; }

    public float Height { get; init; }

    /// <summary>Reference pixels in the width.</summary>
    public float Pixels { get; init; } = 480;

    internal void Apply(SceneObject item)
    {
        item.Transform.LocalPosition = Position;
        item.Transform.LocalEulerAngles = new Vector3(0, Turn, 0);
        if (Width <= 0)
            return;
        var canvas = item.Add<Canvas>().Sized(Pixels, Pixels * Height / Width);
        canvas.IsInRoom = true;
        item.Transform.LocalScale = new Vector3(Width / Pixels);
    }
}
