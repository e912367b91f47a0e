using Mirevo.Voice.Sounds;

namespace Mirevo.Controls;

/// <summary>
/// Lets a button be pressed by voice, by the learner's hands and in code, and gives it its sound. Every button has one;
/// add it yourself only to set it up.
/// </summary>
public sealed class MVButton : Component
{
    private bool _isListed;
    private Button? _button;
    private Text? _label;

    /// <summary>The label by which it is listed.</summary>
    private string _listedLabel = "";

    /// <summary>A button handles a press right now: whoever reads the input should not take that as their own.</summary>
    public static bool ClickedThisFrame => UIInput.Lock.IsClicking;

    public bool PlaySoundEffect { get; set; } = true;

    /// <summary>The phrase for voice presses; empty for the label of the button.</summary>
    public string VoiceTrigger { get; set; } = "";

    public bool IgnoreVoiceTrigger { get; set; }

    /// <summary>Size of the sign that shows the phrase beside the button.</summary>
    public Vector2 ScaleFactor { get; set; } = Vector2.One;

    public Vector2 PositionOffset { get; set; }

    /// <summary>That sign shows two words, because another phrase begins with the same one.</summary>
    public bool UseTwoWords { get; set; }

    /// <param name="forceAlways">Although presses are locked or this is switched off.</param>
    public void Clicked(bool forceAlways)
    {
        if (!forceAlways && (UIInput.LockUIPresses || !Enabled))
            return;
        UIInput.Lock.IsClicking = true;
        try
        {
            Press();
        }
        finally
        {
            UIInput.Lock.IsClicking = false;
        }
        UIInput.StartCoolDown();
    }

    /// <summary>It can be seen, and nothing switches it off.</summary>
    public bool Available() => Object.ActiveInTree && _button?.AnswersToPresses != false;

    public void UpdateSpeechKey(string key) => VoiceTrigger = UIInput.Buttons.Rename(Object, key) ?? key;

    public void SetButtonTextAsVoiceTrigger() => VoiceTrigger = FindLabel().ToLowerInvariant();

    /// <summary>Of a button with a sign, the term.</summary>
    private string? Label => _button is { Term.Length: > 0 } ? _button.Term : _label?.Value;

    protected override void OnCreate() => _button = Object.Find<Button>();

    protected override void OnEnable()
    {
        _button?.Clicked.Add(PlayClick);
        if (AppSettings.Features.VR)
            Object.GetOrAdd<TouchTarget>();
        if (_isListed)
            List();
    }

    // Not before: a new button gets its label after it was made.
    protected override void OnStart() => List();

    /// <summary>"Start" may become "Finish", and a pause "Go on": what stands there presses it.</summary>
    protected override void Update()
    {
        if (!_isListed || IgnoreVoiceTrigger || VoiceTrigger.Length > 0 || Label is not { Length: > 0 } label || ReferenceEquals(label, _listedLabel))
            return;
        if (label != _listedLabel)
            UIInput.Buttons.Rename(Object, FindLabel());
        _listedLabel = label;
    }

    protected override void OnDisable()
    {
        _button?.Clicked.Remove(PlayClick);
        UIInput.Buttons.Remove(Object);
    }

    private void List()
    {
        _isListed = true;
        _label = _button is { Term.Length: > 0 } ? null : Object.FindInChildren<Text>();
        _listedLabel = Label ?? "";
        if (!IgnoreVoiceTrigger)
            UIInput.Buttons.Add(Object, VoiceTrigger.Length > 0 ? VoiceTrigger : FindLabel());
    }

    private string FindLabel() => _button?.Word ?? Object.FindInChildren<Text>()?.Value ?? "";

    private void PlayClick()
    {
        if (PlaySoundEffect)
            AudioController.Instance?.PlayUI(UISounds.Click)?.Source.GoesOnInPauses = true; // Such as the one that it begins.
    }

    private void Press()
    {
        if (_button is null)
            MVInput.Current?.OverrideDownInput(); // A dialog that goes on at any click.
        else if (Available())
        {
            UserInterface.Of(World).Selection.Select(Object);
            _button.OnSubmit();
        }
    }
}
