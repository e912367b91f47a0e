using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;

namespace Mirevo.Benchmarks;

/// <summary>The meeting room as the learner sees it, drawn without a screen.</summary>
internal sealed class MeetingRoom : IDisposable
{
    private readonly ManualTime _time = new();
    private readonly Host _host;

    public MeetingRoom()
    {
        _host = new Host(new WindowOptions { Offscreen = true }, _time);
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        var eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        eyes.Add<Camera>();
    }

    /// <summary>A sixtieth of a second of game time, drawn and swapped.</summary>
    public void RunFrame()
    {
        _time.Advance(1 / 60.0);
        _host.RunFrame();
    }

    public void Dispose() => _host.Dispose();
}
