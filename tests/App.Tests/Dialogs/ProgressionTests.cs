/*
 * Checks when the buttons for moving through a dialog are shown and when their requests get
 * through. The constructor stacks a "unit" graph on a "menu" graph and subscribes a list to the
 * static request event. Each test changes one condition, sends a command or shortcut, and compares
 * what the list has heard.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.Core.Commands;
using Mirevo.Dialogs.Speaking;
using Mirevo.Roleplay.Chats;
using Mirevo.StepGraph.Shortcuts;
using Mirevo.UI;

namespace Mirevo.App.Tests.Dialogs;

public sealed class ProgressionTests : IDisposable
{
    private readonly DialogApp _app = new();
    private readonly List<ControlEvent> _heard = [];
    private readonly ProgressionControls _controls;

    public ProgressionTests()
    {
        _controls = new SceneObject("Controls").Add<Canvas>().AddChild<ProgressionControls>();
        _app.Sequencer.ClearStackAndPlay(Sample.Graph("menu", new WaitingStep()), "");
        // The unit must be pushed, not played in place of the menu, so that the "menu" case can
        // pop it and land on the lowest graph, where the buttons stay away.
        _app.Sequencer.PushStackAndPlay(Sample.Graph("unit", new WaitingStep()));
        ProgressionControls.OnProgressionUserRequest += _heard.Add;
        _app.App.Run(0.1);
    }

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData("", true)]
    [InlineData("panel", false)]
    [InlineData("content hides them", false)]
    [InlineData("talk", false)]
    [InlineData("nobody listens", false)]
    [InlineData("menu", false)]
    public void TheButtonsAreThereWhileSomethingPlaysThatListens(string change, bool areThere)
    {
        switch (change)
        {
            case "panel":
                var panel = _controls.AddDialog<DialogUI>("Panel");
                panel.Layer = PopupUI.Layers.Application;
                panel.Show();
                break;
            case "content hides them":
                ProgressionControls.ShowControls = false;
                break;
            case "talk":
                new ChatControllerTemplate().Build(_controls.AddChild<Box>().Object); // Its panel lies in the same place.
                break;
            case "nobody listens":
                // This removes the list's handler too, so nothing can be heard in this case.
                ProgressionControls.UnsubscribeAll();
                break;
            case "menu":
                _app.Sequencer.PopStackAndPlay();
                break;
        }
        _app.App.Run(0.1);
        Assert.Equal(areThere, _controls.Visible);
        // The command is sent even when the buttons are hidden. It must then have no effect, so a
        // key can't do what the screen doesn't offer.
        CommandsCentre.InvokeCommand(Command.Rewind);
        Assert.Equal(areThere ? [ControlEvent.Rewind] : [], _heard);
    }

    [Fact]
    public void NothingMovesWhileThePauseLasts()
    {
        PauseControl.SetHard(true);
        CommandsCentre.InvokeCommand(Command.Forward);
        Assert.Empty(_heard);
        // The request made during the pause is dropped, not kept for later: after the pause the
        // list holds FastForward alone.
        PauseControl.SetHard(false);
        ShortcutController.RequestShortcut(ControlEvent.FastForward);
        Assert.Equal([ControlEvent.FastForward], _heard);
    }
}
