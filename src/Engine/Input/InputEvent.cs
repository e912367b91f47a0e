using System.Runtime.InteropServices;
using SDL;

namespace Mirevo.Engine.Input;

/// <summary>A window event that waits for its frame, with a copy of its text, which the system frees before that.</summary>
internal readonly record struct InputEvent(SDL_Event Event, string Text)
{
    public static unsafe InputEvent From(in SDL_Event received) => new(received, received.Type switch
    {
        SDL_EventType.SDL_EVENT_TEXT_INPUT => Read(received.text.text),
        SDL_EventType.SDL_EVENT_TEXT_EDITING => Read(received.edit.text),
        _ => "",
    });

    private static unsafe string Read(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";
}
