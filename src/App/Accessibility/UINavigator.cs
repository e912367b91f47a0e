using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.Engine;
using Mirevo.Engine.Input;

namespace Mirevo.Accessibility;

/// <summary>
/// Lets learners use every panel with the five keys of <see cref="KeyboardControls"/>. Each key sends a command, which moves
/// or presses what the keyboard has selected; there is no other selection.
/// </summary>
public sealed class UINavigator : Singleton<UINavigator>, ICommand
{
    private long _cancelFrame = -1;
    private bool _hasCalmed;

    /// <summary>The learner pressed the key for it in this frame, whichever that is.</summary>
    public bool WantsBack => _cancelFrame == World.Clock.Frame;

    /// <summary>That key took something away already, such as the ring of the keyboard.</summary>
    public bool HasCalmed => WantsBack && _hasCalmed;

    /// <summary>
    /// The learner wants to leave what is in front: by escape or the key they chose for it, which had nothing nearer to take away.
    /// </summary>
    public static bool LeavesFront(World world)
    {
        bool isPressed = Instance?.WantsBack == true || world.Services.Find<InputState>()?.Keyboard.WasPressed(Key.Escape) == true;
        return isPressed && Instance?.HasCalmed != true && !UserInterface.Of(world).Selection.HasCancelled;
    }

    private Engine.UI.Events.Selection Selection => UserInterface.Of(World).Selection;

    public void Invoke(Command command)
    {
        switch (command)
        {
            case Command.Next:
                Selection.SelectNext();
                break;
            case Command.Submit:
                Submit();
                break;
            case Command.Cancel:
                Selection.Select(null);
                break;
        }
    }

    protected override void OnEnable()
    {
        if (AppSettings.Features.VR)
            return;
        CommandsCentre.RegisterCommandReceiver(this);
        ConfigManager.OnChange += Follow;
        Follow();
    }

    protected override void OnDisable()
    {
        CommandsCentre.UnregisterCommandReceiver(this);
        ConfigManager.OnChange -= Follow;
        Selection.TakeKey = null;
    }

    private void Follow()
    {
        Selection.TakeKey = Keys.KeyboardNavigation.Value ? Take : null;
        Selection.ReachesTexts = Keys.ScreenReader.Value;
        KeyboardControls.Find(World)?.Load(); // Somebody else may have come.
    }

    /// <summary>What is typed into a text never comes here. With shift, the usual keys do what they always do.</summary>
    private bool Take(Keystroke stroke)
    {
        if (stroke.Key == Key.None || stroke.Modifiers != KeyModifiers.None
            || KeyboardControls.Find(World)?.CommandOf(stroke.Key) is not { } command)
            return false;
        if (stroke.IsRepeat && command != Command.Next)
            return true;
        if (command == Command.Cancel)
        {
            _cancelFrame = World.Clock.Frame;
            if (Selection.Cancel())
                return true; // A list that was open.
            var reader = ScreenReaderManager.Instance is { IsReading: true } one ? one : null;
            _hasCalmed = Selection.IsShown || reader is not null;
            if (reader is not null && Selection.IsTyping)
            {
                reader.BeSilent(); // They want to go on typing in peace.
                return true;
            }
        }
        CommandsCentre.InvokeCommand(command);
        return true;
    }

    /// <summary>Where any click goes on, this does, too. Those dialogs see enter and space themselves.</summary>
    private void Submit()
    {
        var keyboard = World.Services.Find<InputState>()?.Keyboard;
        if (!Selection.Submit() && keyboard?.WasPressed(Key.Enter) != true && keyboard?.WasPressed(Key.Space) != true)
            MVInput.Current?.OverrideDownInput();
    }
}
