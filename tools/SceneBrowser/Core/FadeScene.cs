/*
 * Loads the meeting room and puts a camera with a ScreenFade at the user's seat. The steps fade
 * whichever ScreenFade is active, and do nothing if there is none.
 */
using Mirevo.Core;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;

namespace Mirevo.SceneBrowser.Core;

public sealed class FadeScene : DemoScene
{
    public override string Name => "fade";

    public override string About => "The view clears, and hides changes of place.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("fade out", static () => ScreenFade.Active?.FadeOut()),
        new("fade in", static () => ScreenFade.Active?.FadeIn()),
    ];

    public override void Build(World world)
    {
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        // The eyes are a child of the seat, so the height of 1.27 set below counts from the seat
        // and not from the floor of the room.
        var eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        eyes.Add<Camera>();
        eyes.Add<ScreenFade>();
    }
}
