using SDL;
using static SDL.SDL_EventType;

namespace Mirevo.Engine.Input;

public enum TouchPhase
{
    Began,
    Held,
    Ended,
}

/// <summary>A finger on the screen.</summary>
/// <param name="Position">In the same units as the mouse, and so is the way it moved in this frame.</param>
public readonly record struct Touch(ulong Finger, TouchPhase Phase, Vector2 Position, Vector2 Delta);

public sealed class Touchscreen
{
    private readonly List<Touch> _touches = [];

    /// <summary>Fingers down now, and those lifted in this frame; the longest one first.</summary>
    public IReadOnlyList<Touch> Touches => _touches;

    internal void BeginFrame()
    {
        _touches.RemoveAll(static touch => touch.Phase == TouchPhase.Ended);
        for (int i = 0; i < _touches.Count; i++)
            _touches[i] = _touches[i] with { Phase = TouchPhase.Held, Delta = default };
    }

    /// <summary>Each finger comes or goes once a frame at most, so that a short tap is seen.</summary>
    internal bool MustWait(in SDL_Event next) => next.Type switch
    {
        SDL_EVENT_FINGER_DOWN => Has(next.tfinger.fingerID, TouchPhase.Ended),
        SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED => Has(next.tfinger.fingerID, TouchPhase.Began),
        _ => false,
    };

    internal void Receive(in SDL_Event received, Vector2 viewSize)
    {
        if (received.Type is SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION or SDL_EVENT_FINGER_UP
            or SDL_EVENT_FINGER_CANCELED)
            Receive(received.tfinger, viewSize);
    }

    private void Receive(in SDL_TouchFingerEvent received, Vector2 viewSize)
    {
        var position = new Vector2(received.x, received.y) * viewSize;
        var delta = new Vector2(received.dx, received.dy) * viewSize;
        int index = IndexOf(received.fingerID);
        if (received.type == SDL_EVENT_FINGER_DOWN)
            _touches.Add(new Touch((ulong)received.fingerID, TouchPhase.Began, position, default));
        else if (index >= 0)
            _touches[index] = Move(_touches[index], received.type == SDL_EVENT_FINGER_MOTION, position, delta);
    }

    private bool Has(SDL_FingerID finger, TouchPhase phase) =>
        IndexOf(finger) is >= 0 and var index && _touches[index].Phase == phase;

    private static Touch Move(Touch touch, bool isDown, Vector2 position, Vector2 delta) => touch with
    {
        Phase = isDown ? touch.Phase : TouchPhase.Ended,
        Position = position,
        Delta = touch.Delta + delta,
    };

    private int IndexOf(SDL_FingerID finger) => _touches.FindIndex(touch => touch.Finger == (ulong)finger);
}
