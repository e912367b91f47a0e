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
        if (popup.DialogUI.IsTopLayer() && !popup.DialogUI.IsPointerOnControl)
            popup.CloseAndLeave("exit");
    }
}
