/*
 * Lets a number be changed in steps by two buttons and shows it between them. Both buttons go
 * through the Value setter, which clamps, redraws and then raises Changed. Every property that
 * affects the looks ends in Show, which writes to the children that Build creates, so Build has to
 * come first.
 */
using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>A number between two limits, with a button on either side.</summary>
public sealed class Stepper : BoxComponent
{
    private Button _less = null!;
    private Button _more = null!;
    private Text _text = null!;
    private Func<float, string> _format = static value => $"{value:0.##}";
    private float _least;
    private float _most = 10;
    private float _value;
    private bool _isInteractable = true;

    public Signal<float> Changed { get; } = new();

    public float Step { get; set; } = 1;

    public float Least { get => _least; set => Set(ref _least, value); }

    public float Most { get => _most; set => Set(ref _most, value); }

    /// <summary>How the number is written, such as "50 %".</summary>
    public Func<float, string> Format { get => _format; set => Set(ref _format, value); }

    public bool IsInteractable { get => _isInteractable; set => Set(ref _isInteractable, value); }

    public float Value
    {
        get => _value;
        set
        {
            float before = _value;
            SetQuietly(value);
            // Compares after clamping, so listeners hear only of real changes: with Most at 10,
            // setting 11 while at 10 raises nothing.
            if (_value != before)
                Changed.Raise(_value);
        }
    }

    /// <summary>What the two buttons are called.</summary>
    public void SetTerms(string less, string more) => (_less.Term, _more.Term) = (less, more);

    /// <summary>Changes it without telling anybody.</summary>
    public void SetQuietly(float value) => Set(ref _value, Math.Clamp(value, Least, Most));

    protected override void Build()
    {
        Object.Add<Row>();
        // A step that would pass a limit is cut short by the clamp: from 0.5 with a step of 1 and
        // Least 0, it lands on 0.
        _less = this.AddIconButton("remove", "", () => Value -= Step);
        _text = this.AddText("", TypeStyle.Label).Sized(Metrics.Button + Space.Large);
        _text.Align = Align.Centre;
        _more = this.AddIconButton("add", "", () => Value += Step);
        Show();
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        Show();
    }

    private void Show()
    {
        _text.Value = Format(Value);
        _text.Colour = IsInteractable ? null : Palette.DisabledText;
        // At a limit only the button that leads beyond it is disabled; the other still leads back.
        _less.IsInteractable = IsInteractable && Value > Least;
        _more.IsInteractable = IsInteractable && Value < Most;
    }
}
