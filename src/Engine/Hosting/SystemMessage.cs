using SDL;
using static SDL.SDL3;

namespace Mirevo.Engine.Hosting;

/// <summary>A message that the system shows, for when there is no window of ours.</summary>
public static unsafe class SystemMessage
{
    /// <summary>Waits until somebody has closed it. Without a display nobody is shown anything.</summary>
    public static void Show(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, text, null);
}
