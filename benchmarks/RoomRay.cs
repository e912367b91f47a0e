/*
 * Times one ray cast against the triangles of the meeting room, as the median of 2,000 calls after
 * as many to warm up.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Physics;

namespace Mirevo.Benchmarks;

/// <summary>One ray from the learner's eyes against every triangle of the meeting room.</summary>
public sealed class RoomRay : Benchmark
{
    public override string Name => "room-ray";

    public override double Measure()
    {
        using var world = new World();
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        MeshCollider.AddBelow(room);
        var space = PhysicsSpace.Of(world);
        float turn = 0;
        return Median.Of(2000, () =>
        {
            // Turns the ray a little further with each call, while its height swings between -0.5
            // and 0.5.
            turn += 0.1f;
            space.Cast(new(0, 1.2f, 0.75f), new(MathF.Sin(turn), MathF.Sin(turn * 0.37f) / 2, MathF.Cos(turn)));
        });
    }
}
