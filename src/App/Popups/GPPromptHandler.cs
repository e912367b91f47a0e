using Mirevo.Controls;

namespace Mirevo.Popups;

/// <summary>A click beside all buttons closes the popup.</summary>
public sealed class GPPromptHandler : Component
{
    protected override void Update()
    {
        if (MVInput.Current?.GetDown(ButtonType.Trigger, HandType.Dominant) != true)
            return;
        var popup = Object.Get<PopupSequence>();
        if (popup.DialogUI.ClickToContinue)
            return; // The dialog waits for it already.
        bool isOnButton = UserInterface.Of(World).Pointer.Under?.FindInParents<Button>() is not null;
        if (popup.DialogUI.IsTopLayer() && !isOnButton)
            popup.CloseAndLeave("exit");
    }
}
