using Mirevo.Engine.Input;
using Mirevo.UI.Placement;

namespace Mirevo.UI.Keyboards;

/// <summary>
/// Brings keys to the screen, or before the learner in a headset, for text fields with an <see cref="InputFieldManager"/>.
/// With a headset, and from the first touch of a finger on, every field has one.
/// </summary>
public sealed class KeyboardManager : Singleton<KeyboardManager>
{
    private const int AboveAll = ScreenFade.DrawingOrder + 4;

    /// <summary>A long answer scrolls while the keys are there.</summary>
    private const int FewestLines = 2;

    private KeyboardPanel _keys = null!;
    private bool _hasTouch;
    private Box? _lifted;
    private float _lift;
    private Vector2 _liftedTo;
    private int _hiddenLines;

    public event Action? OnClose;

    public bool IsOpen => _keys.Object.ActiveSelf;

    private TextField? Edited => UserInterface.Of(World).Selection.Selected?.Find<TextField>();

    /// <summary>A form that would lie behind the keys makes room.</summary>
    public void Open(TextField field)
    {
        if (_keys.Field != field)
            PutBack();
        _keys.Field = field;
        _keys.Object.ActiveSelf = true;
    }

    /// <summary>Until a field is pressed again.</summary>
    public void Close()
    {
        if (!IsOpen)
            return;
        PutBack();
        _keys.Field = null;
        _keys.Object.ActiveSelf = false;
        OnClose?.Invoke();
    }

    protected override void OnCreate()
    {
        var canvas = Object.GetOrAdd<Canvas>();
        (canvas.Order, canvas.IsOnTop) = (AboveAll, true);
        Object.GetOrAdd<PositionForUser>();
        _keys = canvas.AddChild<KeyboardPanel>().Pin(Anchor.Bottom, y: Metrics.MarginY);
        _keys.Closed.Add(Close);
        _keys.Object.ActiveSelf = false;
    }

    protected override void Update()
    {
        _hasTouch |= World.Services.Find<InputState>()?.Touchscreen.Touches.Count > 0;
        if (Edited is { } edited && (_hasTouch || AppSettings.Features.VR))
            edited.Object.GetOrAdd<InputFieldManager>();
        if (IsOpen && !IsInUse() && !UserInterface.Of(World).Pointer.IsPressing)
            Close();
        if (!IsOpen)
            return;
        if (AppSettings.Features.VR && _keys.Field!.Box.Canvas is { } form)
        {
            Transform.Place(form.Transform.Position, form.Transform.Rotation);
            Object.Get<Canvas>().Bend = form.Bend;
        }
        Lift(_keys.Field!);
    }

    private bool IsInUse() => _keys.Field is { Object.ActiveInTree: true } field && field.Exists()
        && (Edited == field || UserInterface.Of(World).Selection.Selected?.FindInParents<KeyboardPanel>() is not null);

    /// <summary>As much as it needs, but its title stays on the screen unless the field itself would be covered.</summary>
    private void Lift(TextField field)
    {
        var panel = field.Object.FindInParents<PopupUI>()?.Box ?? field.Box.Parent!;
        if (_lifted != panel)
            PutBack();
        if (panel.Position != _liftedTo)
            _lift = 0; // It has just come, or found another place.
        float limit = _keys.Box.Canvas!.Box.Size.Y - Metrics.MarginY - KeyboardPanel.Height - Space.Large;
        for (; field.Lines > FewestLines && panel.Size.Y > limit - Metrics.MarginY; field.Lines--)
            _hiddenLines++; // So that what sends the answer stays in sight.
        float top = TopOf(panel) + _lift;
        float wanted = Math.Min(top + panel.Size.Y - limit, top - Metrics.MarginY);
        float needed = TopOf(field.Box) + field.Box.Size.Y + _lift - limit;
        float lift = MathF.Round(Math.Max(0, Math.Max(wanted, needed)));
        panel.Position += new Vector2(0, lift - _lift);
        (_lifted, _lift, _liftedTo) = (panel, lift, panel.Position);

        static float TopOf(Box box) => -box.FromCanvas(Vector2.Zero).Y;
    }

    private void PutBack()
    {
        if (_lifted.Exists() && _lifted.Position == _liftedTo)
            _lifted.Position -= new Vector2(0, _lift);
        if (_keys.Field.Exists())
            _keys.Field.Lines += _hiddenLines;
        (_lifted, _lift, _hiddenLines) = (null, 0, 0);
    }
}
