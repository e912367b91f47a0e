/*
 * Lays a scrim over the meeting room and on top of it a dialog with two answers, either of which
 * takes the dialog away.
 */
using Mirevo.Engine;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.SceneBrowser.UI;

public sealed class QuestionScene : DemoScene
{
    public override string Name => "question";

    public override string About => "A dialog that asks before the learner leaves.";

    public override void Build(World world)
    {
        MeetingRoom.Enter();
        var canvas = new SceneObject("Screen").Add<Canvas>();
        canvas.AddChild<Background>("Scrim").Fill().Surface = Surface.Scrim;

        // A child of the canvas, beside the scrim and not inside it, so destroying the dialog
        // leaves the scrim alone.
        var dialog = canvas.AddPanel(Surface.Dialog).Sized(400).Pin(Anchor.Top, y: 288);
        dialog.AddText("Leave the interview?", TypeStyle.Title);
        dialog.AddText("Your answers are saved. Next time you start again at “Why this job?”.", colour: Palette.TextSoft);
        var answers = dialog.AddRow(Space.Small, Align.End);
        // Room above the answers only, to set them apart from the text.
        answers.Padding = new Edges(0, Space.Normal, 0, 0);
        // Passes the method itself, so it runs at the click and not while the dialog is built.
        answers.AddButton("Leave", dialog.Object.Destroy);
        answers.AddButton("Stay", dialog.Object.Destroy, ControlStyle.Primary);
    }
}
