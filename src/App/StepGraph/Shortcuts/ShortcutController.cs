using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.Engine;
using Mirevo.Engine.Input;

namespace Mirevo.StepGraph.Shortcuts;

/// <summary>
/// While a unit plays, the learner can go on, go back or skip: with keys, with a gamepad, or by holding a button of one
/// controller and pushing the stick of the other.
/// </summary>
public sealed class ShortcutController : Component
{
    /// <summary>How far a stick has to be pushed, from 0 to 1.</summary>
    private const float AXIS_THRESHOLD = 0.3f;

    private MVInput? _controllers;

    // One push gives one request.
    private bool _isStickReleased = true;

    /// <summary>Whoever plays something listens as long as it does.</summary>
    public static event Action<ControlEvent>? OnShortcutRequest
    {
        add => Shortcuts.Of(World.Current).Requested += value;
        remove => Shortcuts.Of(World.Current).Requested -= value;
    }

    /// <summary>Held to use the stick.</summary>
    public ButtonType ActivationButtonVR { get; init; } = ButtonType.One;

    public HandType ActivationHandVR { get; init; } = HandType.Left;

    /// <summary>Whose stick goes back and on.</summary>
    public HandType ProgressionHandVR { get; init; } = HandType.Right;

    /// <summary>The learner asked for it, with whatever button or key.</summary>
    public static void RequestShortcut(ControlEvent control)
    {
        MVLogger.Log($"Shortcut Requested: {control}");
        Shortcuts.Of(World.Current).Raise(control);
    }

    protected override void OnStart()
    {
        _controllers = AppSettings.Features.VR ? MVInput.Current : null;
        if (AppSettings.Features.VR && _controllers is null)
            MVLogger.Log("VR Input not available");
    }

    protected override void Update()
    {
        if (AppSettings.SoftPaused || StepSequencer.Instance is not { InsideContent: true })
            return;
        if (World.Services.Find<InputState>() is { Text.IsActive: false })
            ReadKeys(Shortcuts.Of(World));
        if (_controllers is not null)
            ReadStick(_controllers);
    }

    private static void ReadKeys(Shortcuts shortcuts)
    {
        if (shortcuts.FastForward?.WasPressed == true)
            RequestShortcut(ControlEvent.FastForward);
        if (shortcuts.Rewind?.WasReleased == true)
            RequestShortcut(ControlEvent.Rewind);
        if (shortcuts.Skip?.WasPressed == true)
        {
            RequestShortcut(ControlEvent.SkipNode);
            CommandsCentre.InvokeCommand(Command.SkipNode);
        }
    }

    private void ReadStick(MVInput controllers)
    {
        bool isHeld = controllers.Get(ActivationButtonVR, ActivationHandVR);
        float push = isHeld ? controllers.GetAxis(ButtonType.Joypad, ProgressionHandVR).X : 0;
        if (Math.Abs(push) < AXIS_THRESHOLD)
            _isStickReleased = true;
        if (Math.Abs(push) <= AXIS_THRESHOLD || !_isStickReleased)
            return;
        _isStickReleased = false;
        controllers.Haptic(HapticType.Confirm, ProgressionHandVR);
        RequestShortcut(push < 0 ? ControlEvent.Rewind : ControlEvent.FastForward);
    }
}
