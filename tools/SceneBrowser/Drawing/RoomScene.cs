/*
 * Enters the meeting room and adds nothing, so the room can be judged alone.
 */
using Mirevo.Engine;

namespace Mirevo.SceneBrowser.Drawing;

public sealed class RoomScene : DemoScene
{
    public override string Name => "room";

    public override string About => "The meeting room, seen from the learner's chair";

    public override void Build(World world) => MeetingRoom.Enter();
}
