/*
 * Draws a ball whose inside covers the view from its edges to the middle, with the opening along
 * the ball's own Z axis. AddTo hangs such a ball below an object and returns its renderer, which
 * the caller keeps and hands to Close with a share for each stage of the movement. The mesh and
 * shader are shared by all balls, while each has its own material, because the share is stored
 * there.
 */
using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Swap;

/// <summary>A ball with an opening ahead of whom it surrounds, which closes.</summary>
internal static class Veil
{
    private const int Rings = 16;
    private const int Sectors = 32;

    /// <summary>
    /// An angle of 0 lies straight ahead. Cover rises from 0 at edge to 1 at edge + 0.35: with
    /// Closed at 0.5, edge is 0.375, so all beyond 0.725 radians is covered. At 1, edge is -0.35
    /// and even the middle is covered. The second smoothstep blends the whole effect in over the
    /// first quarter, so that nothing shows at 0.
    /// </summary>
    private static readonly Shader _shader = new("Veil", """
        #ifdef VERTEX
        out vec3 Way;

        void main()
        {
            Way = Position;
            gl_Position = ToScreen * (ToWorld * vec4(Position, 1));
        }
        #endif

        #ifdef FRAGMENT
        in vec3 Way;

        uniform vec4 Colour;
        uniform vec4 Glow;
        uniform vec4 Closed;

        void main()
        {
            float angle = acos(clamp(normalize(Way).z, -1, 1));
            float edge = mix(1.1, -0.35, Closed.x); // Half of the opening, in radians.
            float cover = smoothstep(edge, edge + 0.35, angle) * smoothstep(0, 0.25, Closed.x);
            vec3 colour = mix(Glow.rgb, Colour.rgb, smoothstep(edge + 0.1, edge + 0.9, angle));
            Result = vec4(colour * cover, cover);
        }
        #endif
        """);

    /// <summary>One metre around the origin. From outside, one looks through it onto its far side.</summary>
    private static readonly Mesh _ball = MakeBall();

    /// <summary>Puts it around an object, open. <see cref="Close"/> closes it.</summary>
    /// <param name="radius">Metres.</param>
    public static MeshRenderer AddTo(SceneObject item, float radius)
    {
        var ball = new SceneObject("Ball", item);
        ball.Transform.LocalScale = new Vector3(radius);
        return ball.Add(new MeshRenderer { Mesh = _ball, Materials = [MakeMaterial()], CastsShadow = false });
    }

    /// <param name="share">From 0, as if it were not there, to 1.</param>
    public static void Close(MeshRenderer veil, float share)
    {
        // At 0 the shader would give no cover anyway, so the ball is not drawn at all.
        veil.Enabled = share > 0;
        veil.Materials[0].SetFloat("Closed", share);
    }

    private static Material MakeMaterial()
    {
        var material = new Material(_shader) { Blending = Blending.Transparent, Order = 1 };
        material.Colour = Palette.Panel.WithAlpha(255).ToVector();
        material.SetColour("Glow", Palette.Accent.ToVector());
        return material;
    }

    /// <summary>
    /// Makes 17 rings of 33 points, from the top (height 1) to the bottom. The last point of a ring
    /// repeats the place of the first, which closes the ball without wrapping indices. As the
    /// radius is 1 around the origin, the positions serve as normals too.
    /// </summary>
    private static Mesh MakeBall()
    {
        var points = new List<Vector3>();
        var corners = new List<int>();
        for (int ring = 0; ring <= Rings; ring++)
        {
            var (height, width) = (MathF.Cos(MathF.PI * ring / Rings), MathF.Sin(MathF.PI * ring / Rings));
            for (int sector = 0; sector <= Sectors; sector++)
            {
                var (sine, cosine) = MathF.SinCos(2 * MathF.PI * sector / Sectors);
                points.Add(new Vector3(sine * width, height, cosine * width));
            }
        }
        for (int ring = 0; ring < Rings; ring++)
        {
            for (int sector = 0; sector < Sectors; sector++)
            {
                // A ring takes Sectors + 1 points, so the point below is 33 further on. Ring 1,
                // sector 2 gives corner 35 and below 68, hence the triangles 35, 36, 68 and 36,
                // 69, 68.
                int corner = ring * (Sectors + 1) + sector;
                int below = corner + Sectors + 1;
                corners.AddRange([corner, corner + 1, below, corner + 1, below + 1, below]);
            }
        }
        return new Mesh
        {
            Name = "Ball",
            Positions = [.. points],
            Normals = [.. points],
            TextureCoordinates = new Vector2[points.Count],
            Indices = [.. corners],
            Parts = [new MeshPart(0, corners.Count)],
        };
    }
}
