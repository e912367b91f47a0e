using Mirevo.Accessibility;
using Mirevo.Core.Commands;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Escape takes back the last thing: it closes a menu or a panel, or resumes; with nothing left, it asks about leaving.</summary>
internal sealed class WayBack : Component
{
    private long _lastUse = -1;

    private static ApplicationUI Hub => ApplicationUI.Instance!;

    /// <summary>Something lies over the page: keys are not for the page now.</summary>
    public bool IsNeeded => _lastUse == World.Clock.Frame || AppSettings.HardPaused || Cross is not null || Hub.CheckIfAnyPanelIsOpen()
        || World.Scenes.FindAll<CollapsibleMenu>().Exists(static menu => menu.IsOpen);

    /// <summary>What closes the dialog in front, if it can be closed like that.</summary>
    private Button? Cross => PopupLayers.Of(World).Front is DialogUI { Cross: { AnswersToPresses: true } cross } ? cross : null;

    protected override void Update()
    {
        if (!UINavigator.LeavesFront(World))
            return;
        if (SystemUIManager.PopupShowing)
        {
            if (PopupLayers.Of(World).Top == PopupUI.Layers.System)
                Cross?.OnSubmit();
            return;
        }
        if (IsNeeded)
            _lastUse = World.Clock.Frame;
        if (CollapsibleMenu.CloseAny())
            return;
        if (SafeSpaceUI.Instance is { AlreadyActive: true } quietPlace)
        {
            quietPlace.DeactivateSafeSpace();
            return;
        }
        if (Cross is { } cross)
            cross.OnSubmit();
        else if (CommonUIManager.PopupShowing)
            return; // It has to be answered.
        else if (Hub.CheckIfAnyPanelIsOpen())
            CommandsCentre.InvokeCommand(Command.CloseApplicationUIPanel);
        else if (AppSettings.HardPaused)
            PauseControl.SetHard(false);
        else if (Hub.AllowUIMenus)
            CommandsCentre.InvokeCommand(Command.LeaveModule);
    }
}
