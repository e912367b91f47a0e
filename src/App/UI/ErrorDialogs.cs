/*
 * Turns an error into a system popup; it needs at least one button, and a missing second one
 * becomes an empty text.
 */
using Mirevo.Core.Errors;

namespace Mirevo.UI;

/// <summary>Shows errors as system popups.</summary>
public sealed class ErrorDialogs : IErrorScreen
{
    public void Show(ErrorPopup popup) => SystemUIManager.Show(
        SystemUIManager.UIType.Error,
        new PopupOptions(popup.Title, popup.Message, popup.Buttons[0], popup.Buttons.ElementAtOrDefault(1) ?? ""),
        callback: popup.Pressed,
        hardPaused: popup.HardPause);
}
