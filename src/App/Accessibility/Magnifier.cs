using Mirevo.Core.Commands;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;

namespace Mirevo.Accessibility;

/// <summary>A lens that follows the pointer and enlarges what is under it, panels included. Clicks go through it.</summary>
public sealed class Magnifier : Singleton<Magnifier>, ICommand
{
    public const float MinMagnifierZoom = 1;
    public const float MaxMagnifierZoom = 4;

    private const float ZoomIncrement = 1;

    /// <summary>For a window of 1920 x 1080.</summary>
    private static readonly Vector2 _smallSize = new(600, 400);
    private static readonly Vector2 _largeSize = new(900, 600);
    private static readonly Vector2 _fullWindow = new(1920, 1080);

    private readonly ScreenLens _lens = new() { Frame = new Vector4(Palette.Accent.Red, Palette.Accent.Green, Palette.Accent.Blue, 255) / 255 };
    private MagnifierUI _panel = null!;

    public enum LensSize
    {
        Small,
        Large,
    }

    public float CurrentZoom => Chosen.Zoom;

    public bool IsActive { get; private set; }

    private static Choice Chosen => Stay.OfLearner.Get<Choice>();

    public void Invoke(Command command)
    {
        if (command == Command.MagnifierToggle)
            ToggleMagnifier(!IsActive);
    }

    /// <summary>Switched on anew, it begins small and with nothing enlarged.</summary>
    public void ToggleMagnifier(bool state)
    {
        if (AppSettings.Features.VR)
            return;
        if (state)
            (Chosen.Zoom, Chosen.Size, Chosen.ShowsLens) = (MinMagnifierZoom, _smallSize, true);
        Activate(state);
    }

    /// <param name="direction">1 for larger, -1 for smaller.</param>
    public void UpdateZoom(int direction) =>
        Chosen.Zoom = Math.Clamp(CurrentZoom + direction * ZoomIncrement, MinMagnifierZoom, MaxMagnifierZoom);

    /// <summary>Also brings back a lens that is hidden.</summary>
    public void UpdateLensSize(LensSize lensSize)
    {
        Chosen.Size = lensSize == LensSize.Large ? _largeSize : _smallSize;
        ToggleLens(true);
    }

    public void ToggleLens(bool state)
    {
        Chosen.ShowsLens = state;
        ShowLens();
    }

    protected override void OnCreate()
    {
        var canvas = Object.GetOrAdd<Canvas>();
        canvas.Order = ScreenFade.DrawingOrder + 4; // Whoever needs it needs it everywhere.
        _panel = canvas.AddChild<MagnifierUI>();
        _panel.Magnifier = this;
    }

    protected override void OnEnable()
    {
        CommandsCentre.RegisterCommandReceiver(this);
        ConfigManager.OnChange += Follow;
        if (Keys.Magnifier.Value && !AppSettings.Features.VR)
            Activate(true);
    }

    protected override void OnDisable()
    {
        CommandsCentre.UnregisterCommandReceiver(this);
        ConfigManager.OnChange -= Follow;
        World.Services.Find<Renderer>()?.Lens = null;
        _lens.Dispose();
    }

    /// <summary>At the pointer of this frame, in the size of this window.</summary>
    protected override void LateUpdate()
    {
        if (!IsActive || World.Services.Find<InputState>() is not { } input)
            return;
        var screen = UserInterface.Of(World).ScreenSize;
        _lens.Point = input.MousePixel;
        _lens.Size = Chosen.Size * Math.Min(screen.X / _fullWindow.X, screen.Y / _fullWindow.Y);
        _lens.Zoom = CurrentZoom;
    }

    private void Follow()
    {
        if (Keys.Magnifier.Value != IsActive)
            ToggleMagnifier(Keys.Magnifier.Value);
    }

    private void Activate(bool state)
    {
        if (state)
            _panel.Show();
        else if (IsActive)
            _panel.Hide();
        IsActive = state;
        ShowLens();
    }

    private void ShowLens() => World.Services.Find<Renderer>()?.Lens = IsActive && Chosen.ShowsLens ? _lens : null;

    /// <summary>What the learner has set. The scene begins anew after each unit.</summary>
    private sealed class Choice
    {
        public float Zoom { get; set; } = MinMagnifierZoom;

        public Vector2 Size { get; set; } = _smallSize;

        public bool ShowsLens { get; set; } = true;
    }
}
