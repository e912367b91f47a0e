using Mirevo.Engine.Drawing;
using Mirevo.SceneBrowser.People;

namespace Mirevo.SceneBrowser;

/// <summary>The room that many scenes stand in.</summary>
internal static class MeetingRoom
{
    /// <summary>Brings the room in and gives the eyes of the learner, who sits at the table.</summary>
    public static Camera Enter()
    {
        var room = Guests.Enter("meeting_room");
        var eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        return eyes.Add<Camera>();
    }

    /// <summary>A screen on the wall, before the learner.</summary>
    public static Column AddScreen(Camera eyes, float width = 640, float height = 240)
    {
        var wall = new SceneObject("Wall", eyes.Object).Add<Canvas>().Sized(width, height);
        wall.IsInRoom = true;
        wall.Transform.LocalPosition = new Vector3(0, 0.3f, 2.2f);
        wall.Transform.LocalScale = new Vector3(0.003f);
        return wall.AddPanel(Surface.PanelInRoom).Fill();
    }
}
