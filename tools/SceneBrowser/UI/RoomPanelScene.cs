/*
 * Hangs a canvas inside the meeting room and puts a panel on it whose button changes a line of
 * text.
 */
using Mirevo.Engine;

namespace Mirevo.SceneBrowser.UI;

public sealed class RoomPanelScene : DemoScene
{
    public override string Name => "panel-in-the-room";

    public override string About => "A panel on the wall, which is pressed like one on the screen.";

    public override void Build(World world)
    {
        // The object of the room's camera is the parent, so the position and scale set below are
        // relative to it.
        var wall = new SceneObject("Wall", MeetingRoom.Enter().Object).Add<Canvas>().Sized(565, 150);
        wall.IsInRoom = true;
        wall.Transform.LocalPosition = new Vector3(0, 0.35f, 2.2f);
        // Brings the canvas down to the measure of the room: 565 by 150 times 0.003 is about 1.7
        // by 0.45.
        wall.Transform.LocalScale = new Vector3(0.003f);
        AddNotes(wall);
    }

    private static void AddNotes(Canvas wall)
    {
        var panel = wall.AddPanel(Surface.PanelInRoom, new Edges(Metrics.PanelPadding, Space.Normal)).Fill();
        var line = panel.AddText("and that is why we started small.", TypeStyle.Caption, Palette.TextSoft);
        panel.AddText("One street, one summer, no cars.", TypeStyle.Caption with { Bold = true });
        var row = panel.AddRow(Space.Small, Align.End);
        // Changes the upper, softer line and leaves the bold one. Another press sets the same
        // words again.
        row.AddButton("Next", () => line.Value = "What happened surprised us all.", ControlStyle.Primary);
    }
}
