using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Logos;

/// <summary>The sign on a room's wall. Below an organisation's logo, a light has its colour.</summary>
public static class Sign
{
    private const float BarHeight = 0.012f;

    /// <summary>Not every room has one.</summary>
    public static void AddTo(SceneObject room)
    {
        var sign = room.FindAllInChildren<MeshRenderer>(inactive: true)
            .Find(static mesh => mesh.Materials.Any(static material => material.Name == "Logo"));
        if (sign is { Mesh.Bounds.Size: var size })
            Equip(sign.Object, new Vector2(size.X, size.Y));
    }

    /// <param name="size">Metres.</param>
    public static void Equip(SceneObject sign, Vector2 size)
    {
        var lamp = new Material(Shader.Lit) { Colour = new Vector4(0.1f, 0.12f, 0.13f, 1) };
        var bar = new SceneObject("Light", sign);
        bar.Transform.LocalPosition = new Vector3(0, -size.Y / 2 - 3 * BarHeight, -0.004f);
        bar.Add(new MeshRenderer { Mesh = MeshShapes.Box(size.X, BarHeight, 0.01f), Materials = [lamp], CastsShadow = false });
        // More than this, and every colour would be white.
        var updater = sign.Add(new EmissionColorUpdater { MaterialWithEmission = lamp, Intensity = 1.2f });
        sign.Add(new ClientLogoPlacement { EmissionColorUpdater = updater, Form = size.X / size.Y });
    }
}
