/*
 * Plays a careless user: Do repeats one random act after another until the count is reached or the
 * world is quitting. DoOne draws one of 24 numbers, seven of which press a visible button and five
 * a key, while troubles take four. Acts go through app.Hands, Troubles or the engine itself, and
 * each returns a short text for the diary. They share one Random, so an added or reordered draw
 * changes all that follows for the same seed.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.UI;
using SDL;

namespace Mirevo.Monkey;

/// <summary>What people, children and cats do with a computer.</summary>
internal sealed class Mischief(FastApp app, Eyes eyes, Troubles troubles, Diary diary, Random random)
{
    private static readonly Key[] _keys =
    [
        Key.Tab, Key.Enter, Key.Escape, Key.Space, Key.LeftArrow, Key.RightArrow, Key.UpArrow, Key.DownArrow, Key.Period, Key.Comma,
        Key.End, Key.Home, Key.PageUp, Key.PageDown, Key.P, Key.R, Key.M, Key.Backspace, Key.Delete, Key.Digit1, Key.Digit2, Key.Digit3,
        Key.A, Key.J, Key.LeftShift, Key.LeftCtrl, Key.LeftAlt, Key.F11,
    ];

    private static readonly SDL_Keymod[] _modifiers = [SDL_Keymod.SDL_KMOD_LSHIFT, SDL_Keymod.SDL_KMOD_LCTRL, SDL_Keymod.SDL_KMOD_LALT];

    private static readonly MouseButton[] _otherButtons = [MouseButton.Right, MouseButton.Middle, MouseButton.Back, MouseButton.Forward];

    private static readonly Vector2[] _sizes = [new(1280, 720), new(800, 600), new(2560, 1080), new(640, 900), new(1920, 1080)];

    public void Do(int count, double longestWait)
    {
        for (int i = 0; i < count && !app.World.IsQuitting; i++)
        {
            // The holes are filled from left to right: the time is from before the act, the step
            // from after it.
            diary.Write($"  {app.Played:0.0} {DoOne()} [{Eyes.Step}]");
            // One time in three the next act comes almost at once, so that acts overlap; otherwise
            // the wait is anything below longestWait.
            app.Run(random.Next(3) == 0 ? 0.05 : random.NextDouble() * longestWait);
        }
    }

    /// <returns>What it was.</returns>
    private string DoOne() => random.Next(24) switch
    {
        <= 6 => PressButton(),
        <= 8 => ClickAnywhere(),
        <= 13 => PressKey(),
        14 => Hold(),
        15 => Turn(),
        16 => Type(),
        17 => Resize(),
        18 => Hesitate(),
        19 => troubles.SwitchWindow(isMinimised: random.Next(2) == 0),
        20 => troubles.SwitchNetwork(),
        21 => troubles.SwitchMicrophone(),
        22 => troubles.FailCalls(random.Next(1, 4)),
        _ => Wait(),
    };

    private string PressButton()
    {
        // Null and an empty list both end here, as Pick needs something to choose from.
        if (eyes.FindButtons() is not { Count: > 0 } all)
            return "sees no button";
        var button = random.Pick(all);
        // Taken before the click, so that the diary has the name the button bore when it was
        // chosen.
        string name = Learner.NameOf(button);
        app.Hands.Click(eyes.PlaceOf(button)!.Value, random.Next(6) == 0 ? random.Pick(_otherButtons) : MouseButton.Left);
        return $"press \"{name}\"";
    }

    /// <summary>While a button is held, the window also hears of what happens beside it.</summary>
    private string ClickAnywhere()
    {
        // Half of the places lie within 1280 by 720, the others in a far wider field that reaches
        // beyond it on all sides. Upper bounds are exclusive.
        var place = random.Next(2) == 0
            ? new Vector2(random.Next(0, 1280), random.Next(0, 720))
            : new Vector2(random.Next(-1300, 2600), random.Next(-800, 1500));
        app.Hands.Click(place, random.Next(2) == 0 ? MouseButton.Left : random.Pick(_otherButtons));
        return $"click at {place}";
    }

    private string PressKey()
    {
        var key = random.Pick(_keys);
        var modifier = random.Next(5) == 0 ? random.Pick(_modifiers) : SDL_Keymod.SDL_KMOD_NONE;
        // One key in eight is held instead of pressed.
        if (random.Next(8) == 0)
            app.Hands.Hold(key, modifier);
        else
            app.Hands.Press(key, modifier);
        return $"key {key} {modifier}";
    }

    private string Hold()
    {
        var button = random.Next(2) == 0 ? MouseButton.Left : random.Pick(_otherButtons);
        // Nothing in this class lets go again; Troubles.End does, through Hands.LetGo.
        app.Hands.Hold(button);
        return $"hold {button}";
    }

    private string Turn()
    {
        // From -12 to 12, as the upper bound is exclusive; 0 can come up too.
        int notches = random.Next(-12, 13);
        app.Hands.Turn(notches);
        return $"wheel {notches}";
    }

    private string Type()
    {
        string text = random.Pick(Learner.Answers);
        app.Hands.Type(text);
        return $"type \"{text}\"";
    }

    private string Resize()
    {
        var size = random.Pick(_sizes);
        // Stays until another Resize, or until Troubles.End sets it to null.
        UserInterface.Of(app.World).OtherScreenSize = size;
        return $"size {size}";
    }

    /// <summary>The computer was busy with something else.</summary>
    private string Hesitate()
    {
        // From 0.2 to just under 3.2 seconds, all in a single frame, where Run is given a stretch
        // of time.
        double seconds = 0.2 + random.NextDouble() * 3;
        app.RunFrame(seconds);
        return $"a frame of {seconds:0.0} s";
    }

    private string Wait()
    {
        // Do adds its own wait after this one, so the pause can be longer than longestWait.
        app.Run(random.NextDouble() * 10);
        return "wait";
    }
}
