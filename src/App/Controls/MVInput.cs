using Mirevo.Engine;
using Mirevo.Engine.Input;

namespace Mirevo.Controls;

/// <summary>What the learner presses, whatever device it is. A device that lacks something reports it as not pressed.</summary>
public abstract class MVInput : Component
{
    /// <summary>Long enough for whoever looks once a frame.</summary>
    private const float OverrideSeconds = 0.1f;

    private const string NamePicoNeo3 = "Pico Pico Neo 3";

    private double _overrideEnd;

    /// <summary>The one that was enabled last; null before the first.</summary>
    public static MVInput? Current => CurrentInput.Of(World.Current).Input;

    /// <summary>Something else than a device presses the main button: the keyboard, or the learner's voice.</summary>
    public bool OverrideInput => World.Clock.UnscaledTime < _overrideEnd;

    protected InputState? Devices => World.Services.Find<InputState>();

    public virtual bool Get(ButtonType button, HandType hand) => false;

    /// <summary>A finger touches the button, or nearly so.</summary>
    public virtual bool GetNear(ButtonType button, HandType hand) => false;

    /// <summary>How far it is pressed, 0 to 1.</summary>
    public virtual float GetScalar(ButtonType button, HandType hand) => 0;

    /// <summary>It went down in this frame.</summary>
    public virtual bool GetDown(ButtonType button, HandType hand) => false;

    /// <summary>It came up in this frame.</summary>
    public virtual bool GetUp(ButtonType button, HandType hand) => false;

    /// <summary>Each part from -1 to 1, x right and y up.</summary>
    public virtual Vector2 GetAxis(ButtonType button, HandType hand) => Vector2.Zero;

    /// <param name="amplitude">0 to 1.</param>
    /// <param name="duration">Seconds.</param>
    public virtual void Haptic(float frequency, float amplitude, float duration, HandType hand)
    {
    }

    public virtual void Haptic(HapticType type, HandType hand) => Haptic(0.2f, 0.5f, 0.1f, hand);

    /// <summary>The headset is worn.</summary>
    public virtual bool UserPresence() => true;

    public ControllerType GetControllerType() => Devices?.Headset?.Model switch
    {
        null => ControllerType.None,
        NamePicoNeo3 => ControllerType.Pico_Neo3,
        _ => ControllerType.Pico_4,
    };

    public void OverrideDownInput() => _overrideEnd = World.Clock.UnscaledTime + OverrideSeconds;

    protected override void OnEnable() => CurrentInput.Of(World).Input = this;

    protected override void OnDisable()
    {
        if (Current == this)
            CurrentInput.Of(World).Input = null;
    }

    private sealed class CurrentInput
    {
        public MVInput? Input { get; set; }

        public static CurrentInput Of(World world) =>
            world.Services.Find<CurrentInput>() ?? world.Services.Add(new CurrentInput());
    }
}
