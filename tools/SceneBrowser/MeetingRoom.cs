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
}
