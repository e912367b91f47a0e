/*
 * Receives the command to leave while it is enabled, and shows a popup whose answer decides
 * whether the unit is left. Escape only sends that same command, so both ways pass the same
 * conditions in Invoke.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Commands;

namespace Mirevo.Sessions;

/// <summary>Asks once before a unit is left, whether Escape or anything else said so.</summary>
public sealed class LeaveUnitQuestion : Component, ICommand
{
    /// <summary>
    /// The place of "leave" among the popup's answers; it must change if their order does.
    /// </summary>
    private const int Leave = 0;

    public void Invoke(Command command)
    {
        // Ignored outside a unit's content, and while a popup is open, so that pressing Escape
        // again does not stack questions.
        if (command != Command.LeaveModule || StepSequencer.Instance is not { InsideContent: true } || SystemUIManager.PopupShowing)
            return;
        var question = new PopupOptions(Text("title"), Text("text"), Text("leave"), Text("stay"));
        SystemUIManager.Show(SystemUIManager.UIType.Standard, question, callback: answer =>
        {
            if (answer == Leave)
                ScenarioManager.Instance?.LeaveModule();
        });
    }

    protected override void OnEnable() => CommandsCentre.RegisterCommandReceiver(this);

    protected override void OnDisable() => CommandsCentre.UnregisterCommandReceiver(this);

    protected override void Update()
    {
        if (World.Services.Find<InputState>()?.Keyboard.WasPressed(Key.Escape) == true)
            CommandsCentre.InvokeCommand(Command.LeaveModule);
    }

    private static string Text(string term) => Localisation.GetText($"leaveUnit/{term}");
}
