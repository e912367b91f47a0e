using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;

namespace Mirevo.Benchmarks;

/// <summary>A frame of the meeting room as the learner sees it.</summary>
public sealed class RoomFrame : Benchmark
{
    public override string Name => "room-frame";

    public override double Measure()
    {
        var time = new ManualTime();
        using var host = new Host(new WindowOptions { Offscreen = true }, time);
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        var eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        eyes.Add<Camera>();
        return Median.Of(100, () =>
        {
            time.Advance(1 / 60.0);
            host.RunFrame();
        });
    }
}
